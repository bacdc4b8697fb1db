import type { ComponentType } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import type { IconProps } from '@/ui/icons/IconFrame';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  Icon: ComponentType<IconProps>;
  count: number;
  /** In the form that the count asks for. */
  noun: string;
  /** What screen readers call the way. */
  label: string;
  onPress: () => void;
}

/** How many there are, and the way to them. */
export function CountCard({ Icon, count, noun, label, onPress }: Props) {
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  return (
    <Pressable
      role="button"
      aria-label={`${label}, ${count}`}
      onPress={onPress}
      style={styles.card}
    >
      <Icon size={isTablet ? 22 : 18} color={colors.textAccent} />
      <Text style={[styles.count, isTablet && styles.countTablet]}>{count}</Text>
      <Text numberOfLines={1} style={styles.label}>
        {noun}
      </Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      flex: 1,
      // The label goes below when several stand side by side on a phone.
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignContent: 'center',
      alignItems: 'center',
      justifyContent: 'center',
      columnGap: spacing.sm,
      minHeight: 64,
      padding: spacing.sm,
      borderWidth: 1,
      borderColor: colors.primary,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    count: { fontSize: 24, fontWeight: typography.weights.bold, color: colors.text },
    countTablet: { fontSize: 36 },
    label: { ...typography.caption, color: colors.textSecondary },
  }),
);
