import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing } from '@/ui/theme/tokens';

interface Props {
  /** For parts that are blocks themselves. */
  isWide?: boolean;
  /** How it lies among its neighbours. */
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** The ground on which a screen shows what belongs together. */
export function Card({ isWide = false, style, children }: Props) {
  const styles = useStyles();
  return <View style={[styles.card, isWide && styles.wide, style]}>{children}</View>;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    wide: { gap: spacing.md },
  }),
);
