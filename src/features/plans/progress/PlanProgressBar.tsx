import { StyleSheet, Text, View } from 'react-native';
import { formatPercent } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { ProgressTrack } from '../components/ProgressTrack';

/** How far a plan is, 0..100. */
export function PlanProgressBar({ percentage }: { percentage: number }) {
  const styles = useStyles();
  return (
    <View style={styles.line}>
      <ProgressTrack percentage={percentage} />
      <Text style={styles.percentage}>{formatPercent(percentage)}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    percentage: {
      minWidth: 40,
      textAlign: 'right',
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
  }),
);
