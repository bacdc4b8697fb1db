import { useIsFocused } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useScreenFocus } from '@/platform/screenFocus';

/** What a screen lies in: for those who listen or use keys, the page's main part. */
export function ScreenScene({ children }: { children: ReactNode }) {
  return (
    <View ref={useScreenFocus(useIsFocused())} role="main" style={styles.fill}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
