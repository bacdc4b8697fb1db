import { StyleSheet, Text, View } from 'react-native';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  label: string;
  /** Null where there is none. */
  leftValue: number | null;
  rightValue: number | null;
  /** Otherwise the values are plain numbers. */
  showPercentage?: boolean;
}

/** Two values as bars that grow outwards from the middle; the larger one fills its half. */
export function ComparisonBar({ label, leftValue, rightValue, showPercentage = true }: Props) {
  const styles = useStyles();
  const colors = useColors();
  const scale = Math.max(leftValue ?? 0, rightValue ?? 0, 1);
  const textOf = (value: number | null) => {
    if (value === null) return '–';
    return showPercentage ? formatPercent(value, 1) : formatNumber(value);
  };
  const barOf = (value: number | null, backgroundColor: string) =>
    value === null ? styles.none : { width: `${(value / scale) * 100}%` as const, backgroundColor };
  return (
    <View accessible aria-label={`${label}: ${textOf(leftValue)}, ${textOf(rightValue)}`}>
      <Text style={styles.label}>{label}</Text>
      <View style={styles.line}>
        <Text style={styles.value}>{textOf(leftValue)}</Text>
        <View style={[styles.half, styles.leftHalf]}>
          <View style={[styles.bar, styles.left, barOf(leftValue, colors.textAccent)]} />
        </View>
        <View style={styles.divider} />
        <View style={styles.half}>
          <View style={[styles.bar, styles.right, barOf(rightValue, colors.success)]} />
        </View>
        <Text style={[styles.value, styles.rightValue]}>{textOf(rightValue)}</Text>
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    label: { ...typography.small, textAlign: 'center', color: colors.textSecondary },
    line: { flexDirection: 'row', alignItems: 'center', marginTop: spacing.xs },
    value: {
      ...typography.caption,
      width: 68,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    rightValue: { textAlign: 'right' },
    half: { flex: 1, flexDirection: 'row' },
    leftHalf: { justifyContent: 'flex-end' },
    divider: { width: 2, height: 28, backgroundColor: colors.border },
    bar: { minWidth: 4, height: 20 },
    none: { display: 'none' },
    left: { borderTopLeftRadius: borderRadius.sm, borderBottomLeftRadius: borderRadius.sm },
    right: { borderTopRightRadius: borderRadius.sm, borderBottomRightRadius: borderRadius.sm },
  }),
);
