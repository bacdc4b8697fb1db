import type { ComponentType } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { useTitleRoom } from '@/ui/hooks/useTitleRoom';
import { wholeWords } from '@/ui/hooks/useWordRoom';
import type { IconProps } from '@/ui/icons/IconFrame';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  Icon: ComponentType<IconProps>;
  /** Left out where nothing is counted. */
  count?: number;
  /** In the form that the count asks for. */
  noun: string;
  /** What screen readers call the way; the noun where there is none. */
  label?: string;
  onPress: () => void;
}

/** How many there are, and the way to them. */
export function CountCard({ Icon, count, noun, label = noun, onPress }: Props) {
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { isTight } = useTitleRoom(noun);
  return (
    <Pressable
      role="button"
      aria-label={count === undefined ? label : `${label}, ${count}`}
      onPress={onPress}
      style={[
        styles.card,
        wholeWords,
        isTight ? styles.byWord : styles.even,
        isTablet && styles.cardTablet,
      ]}
    >
      <View style={styles.figure}>
        <Icon size={isTablet ? 22 : 18} color={colors.textAccent} />
        {count !== undefined && (
          <Text style={[styles.count, isTablet && styles.countTablet]}>{count}</Text>
        )}
      </View>
      <Text numberOfLines={1} style={styles.label}>
        {noun}
      </Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      minWidth: 80,
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 64,
      padding: spacing.sm,
      borderWidth: 1,
      borderColor: colors.primary,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    // The longer word gets more room, or a line of its own.
    byWord: { flexGrow: 1 },
    even: { flex: 1 },
    cardTablet: { flexDirection: 'row', gap: spacing.sm },
    figure: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 30 },
    count: { fontSize: 24, fontWeight: typography.weights.bold, color: colors.text },
    countTablet: { fontSize: 36 },
    label: { ...typography.caption, color: colors.textSecondary },
  }),
);
