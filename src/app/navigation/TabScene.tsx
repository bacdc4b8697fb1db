import { useIsFocused } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** What a tab holds. Browsers would let the keyboard into one that lies behind another. */
export function TabScene({ children }: { children: ReactNode }) {
  const isFocused = useIsFocused();
  return <View style={[styles.fill, !isFocused && hidden]}>{children}</View>;
}

/** A browser's own; Android takes the whole screen away. */
const hidden: object = { visibility: 'hidden' };

const styles = StyleSheet.create({ fill: { flex: 1 } });
