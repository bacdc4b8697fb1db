import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { IconProps } from '@/ui/icons/IconFrame';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  text: string;
  Icon?: (props: IconProps) => ReactNode;
  /** Of the icon, and of the ground in a light tint. */
  color?: string;
}

/** Says in a word what state a record is in. */
export function TintedBadge({ text, Icon, color }: Props) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={[styles.badge, color ? { backgroundColor: `${color}20` } : null]}>
      {Icon && <Icon size={14} color={color ?? colors.textSecondary} />}
      <Text numberOfLines={1} style={styles.text}>
        {text}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.xs,
      minHeight: 24,
      paddingHorizontal: spacing.sm,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    text: { ...typography.small, fontWeight: typography.weights.semibold, color: colors.text },
  }),
);
