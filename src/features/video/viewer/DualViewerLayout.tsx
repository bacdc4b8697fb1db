import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { spacing } from '@/ui/theme/tokens';

interface Props {
  first: ReactNode;
  second: ReactNode;
}

/** Side by side where the window is wide, else one above the other. */
export function DualViewerLayout({ first, second }: Props) {
  const { isLandscape } = useResponsive();
  return (
    <View style={[styles.panes, isLandscape && styles.beside]}>
      <View style={isLandscape && styles.pane}>{first}</View>
      <View style={isLandscape && styles.pane}>{second}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  panes: { gap: spacing.md },
  beside: { flexDirection: 'row' },
  pane: { flex: 1 },
});
