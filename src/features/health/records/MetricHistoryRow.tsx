import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { formatDateWithWeekday } from '@/shared/dateFormat';
import { EditIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { judgeChange } from '../charts/metricLook';
import { HealthSourceBadge } from '../components/HealthSourceBadge';
import type { FitnessMetric } from '../model/fitnessMetric';
import { writeMetric, writeMetricChange } from '../model/metricValue';
import { changeOf } from './change';
import { HistoryRow } from './HistoryRow';

interface Props {
  metric: FitnessMetric;
  /** The next older one of the type. */
  older?: FitnessMetric;
  /** The same function for all rows. */
  onPress?: (metric: FitnessMetric) => void;
}

export const MetricHistoryRow = memo(function MetricHistoryRow({ metric, older, onPress }: Props) {
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { metric_type: type, measured_at, source } = metric;
  const day = formatDateWithWeekday(measured_at);
  const value = writeMetric(type, Number(metric.value));
  const change = older && writeMetricChange(type, changeOf(metric.value, older.value));
  const { isBetter, isWorse } = judgeChange(type, change ?? '');
  return (
    <HistoryRow spoken={[day, value, change]} onPress={onPress && (() => onPress(metric))}>
      <View style={styles.details}>
        <Text style={styles.value}>{value}</Text>
        <View style={styles.line}>
          <Text style={styles.detail}>{day}</Text>
          <HealthSourceBadge source={source} iconOnly={!isTablet} />
        </View>
      </View>
      {change && (
        <Text style={[styles.change, isBetter && styles.better, isWorse && styles.worse]}>
          {change}
        </Text>
      )}
      {onPress && <EditIcon size={16} color={colors.textSecondary} />}
    </HistoryRow>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    details: { flex: 1, gap: 2, minWidth: 0 },
    value: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.sm },
    detail: { ...typography.caption, color: colors.textSecondary },
    change: { ...typography.body, fontVariant: ['tabular-nums'], color: colors.textSecondary },
    better: { color: colors.textSuccess },
    worse: { color: colors.textError },
  }),
);
