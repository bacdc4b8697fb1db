import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';

interface Props {
  label: string;
  accessibilityHint?: string;
  testID?: string;
  disabled?: boolean;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A drawing or glyph that can be pressed. */
export function IconPress({ label, style, children, ...press }: Props) {
  return (
    <Pressable role="button" aria-label={label} {...press} style={[styles.button, style]}>
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({ button: { alignItems: 'center', justifyContent: 'center' } });
