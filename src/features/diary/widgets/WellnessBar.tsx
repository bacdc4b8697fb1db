import { StyleSheet, Text, View } from 'react-native';
import { rounded } from '@/shared/rounded';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { readableOn, spacing, typography } from '@/ui/theme/tokens';
import { oneDecimal } from './ChangeIndicator';

interface Props {
  label: string;
  value: number | null;
  /** Against the week before. */
  delta: number | null;
  /** Number of segments. */
  maxValue?: number;
  higherIsBetter?: boolean;
}

export function WellnessBar(props: Props) {
  const { label, value, maxValue = 5, higherIsBetter = true } = props;
  // As it is written: what rounds to nothing is no change.
  const delta = props.delta === null ? null : rounded(props.delta, 10);
  const styles = useStyles();
  const colors = useColors();
  const filled = Math.round(value ?? 0);
  const deltaColor = !delta
    ? colors.textSecondary
    : delta > 0 === higherIsBetter
      ? colors.success
      : colors.error;
  return (
    <View style={styles.bar}>
      <View style={styles.texts}>
        <Text style={styles.label}>{label}</Text>
        <Text style={styles.value}>{value === null ? '-' : oneDecimal(value)}</Text>
        {delta !== null && (
          <Text style={[styles.delta, { color: readableOn(colors.surfaceLight, deltaColor) }]}>
            {`${delta > 0 ? '+' : ''}${oneDecimal(delta)}`}
          </Text>
        )}
      </View>
      <View style={styles.segments}>
        {Array.from({ length: maxValue }, (_, index) => (
          <View key={index} style={[styles.segment, index < filled && styles.filled]} />
        ))}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    bar: { gap: 6 },
    texts: { flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
    label: { flex: 1, ...typography.caption, color: colors.text },
    value: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
    delta: { ...typography.small, minWidth: 32, textAlign: 'right' },
    segments: { flexDirection: 'row', gap: 3 },
    segment: { flex: 1, height: 8, borderRadius: 2, backgroundColor: colors.surfaceLight },
    filled: { backgroundColor: colors.textAccent },
  }),
);
