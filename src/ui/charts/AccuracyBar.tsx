import { StyleSheet, Text, View } from 'react-native';
import { formatPercent } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  label: string;
  /** Null where there is nothing to tell it from. */
  percent: number | null;
  decimals?: number;
  detail?: string;
  color: string;
}

export function AccuracyBar({ label, percent, decimals = 0, detail, color }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.block}>
      <View style={styles.line}>
        <Text style={styles.label}>{label}</Text>
        {detail && <Text style={styles.detail}>{detail}</Text>}
        <Text style={styles.percent}>
          {percent === null ? '–' : formatPercent(percent, decimals)}
        </Text>
      </View>
      <View style={styles.track}>
        <View style={[styles.bar, { width: `${percent ?? 0}%`, backgroundColor: color }]} />
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { gap: 4 },
    line: { flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
    label: { flex: 1, ...typography.caption, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
    percent: {
      minWidth: 52,
      textAlign: 'right',
      ...typography.caption,
      fontWeight: typography.weights.bold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    track: {
      height: 8,
      overflow: 'hidden',
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    bar: { height: '100%', borderRadius: borderRadius.full },
  }),
);
