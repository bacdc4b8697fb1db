import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** How far a plan is, 0..100. */
export function PlanProgressBar({ percentage }: { percentage: number }) {
  const styles = useStyles();
  return (
    <View style={styles.line}>
      <View style={styles.track}>
        <View style={[styles.done, { width: `${percentage}%` }]} />
      </View>
      <Text style={styles.percentage}>{`${percentage}%`}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    track: {
      flex: 1,
      overflow: 'hidden',
      height: 6,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    done: { height: '100%', borderRadius: borderRadius.full, backgroundColor: colors.primary },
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
