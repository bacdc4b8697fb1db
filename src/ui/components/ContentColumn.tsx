import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { spacing } from '@/ui/theme/tokens';

/** What stands above a list, in line with its rows. */
export function ContentColumn(props: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const { isTablet, contentMaxWidth } = useResponsive();
  const column = {
    maxWidth: contentMaxWidth,
    paddingHorizontal: isTablet ? spacing.lg : spacing.md,
  };
  return <View style={[styles.column, column, props.style]}>{props.children}</View>;
}

const styles = StyleSheet.create({
  column: { alignSelf: 'center', width: '100%', marginBottom: spacing.md },
});
