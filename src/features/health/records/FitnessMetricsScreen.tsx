import { type RouteProp, useRoute } from '@react-navigation/native';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { TextKey } from '@/i18n/textKey';
import { toDateString } from '@/shared/days';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { FilterChips } from '@/ui/components/FilterChips';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { FitnessMetricChart } from '../charts/FitnessMetricChart';
import { metricLook } from '../charts/metricLook';
import { hasOneADay } from '../charts/metricPoints';
import { ALL_METRIC_TYPES, type FitnessMetric, type MetricType } from '../model/fitnessMetric';
import { METRIC_LABEL_KEYS } from '../model/metricTypes';
import { useVisibleHealth } from '../visible/useVisibleHealth';
import { FitnessMetricModal } from './FitnessMetricModal';
import { HistoryFrame } from './HistoryFrame';
import { MetricHistoryRow } from './MetricHistoryRow';

/** All of an athlete's measured values, one type at a time, the newest first. */
export function FitnessMetricsScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { athleteId, initialMetricType } =
    useRoute<RouteProp<ScreenRoutes, 'FitnessMetrics'>>().params;
  const { metrics, canEdit, sees, hasConsent } = useVisibleHealth(athleteId);
  const types = useMemo(() => {
    const recorded = new Set(metrics.map(({ metric_type }) => metric_type));
    return ALL_METRIC_TYPES.filter((type) => sees(type) || recorded.has(type));
  }, [metrics, sees]);
  const [chosen, setChosen] = useState<MetricType | undefined>(initialMetricType);
  const type = types.find((each) => each === chosen) ?? types[0] ?? 'weight';
  const history = useMemo(() => listed(metrics, type), [metrics, type]);
  const [form, setForm] = useState<{ metric?: FitnessMetric } | null>(null);
  const edit = useSteadyHandler((metric: FitnessMetric) => setForm({ metric }));
  const mayEdit = canEdit && sees(type);
  const add = mayEdit ? { label: t('health.metrics.add'), onPress: () => setForm({}) } : undefined;
  const { Icon } = metricLook(type, colors);
  return (
    <HistoryFrame
      title={t('health.metrics.historyTitle')}
      isHidden={types.length === 0}
      {...{ athleteId, add, hasConsent }}
    >
      <RefreshableList
        data={history}
        keyExtractor={({ id }) => id}
        renderItem={({ item, index }) => (
          <MetricHistoryRow
            metric={item}
            older={lastOfDayBefore(history, index)}
            onPress={mayEdit ? edit : undefined}
          />
        )}
        ListHeaderComponent={
          <View style={styles.header}>
            <FilterChips
              allowDeselect={false}
              options={types.map((key) => ({
                key,
                label: t(shortNames[key] ?? METRIC_LABEL_KEYS[key]),
              }))}
              selectedKey={type}
              onSelect={(key) => key && setChosen(key)}
            />
            {/* The picked point is one of its type. */}
            <FitnessMetricChart key={type} metrics={metrics} metricType={type} />
            <Text style={styles.count}>
              {t('health.metrics.totalEntries', { count: history.length })}
            </Text>
          </View>
        }
        ListEmptyComponent={
          <EmptyState
            icon={<Icon size={64} color={colors.textSecondary} />}
            title={t('health.metrics.empty')}
            description={mayEdit ? t('health.metrics.addFirst') : undefined}
            actionLabel={add?.label}
            onAction={add?.onPress}
          />
        }
      />
      {form && (
        <FitnessMetricModal
          canDelete
          athleteId={athleteId}
          existingMetric={form.metric}
          initialMetricType={type}
          onClose={() => setForm(null)}
        />
      )}
    </HistoryFrame>
  );
}

/** Of a day that has several weights the last one counts. Those that somebody typed can be found all the same. */
function listed(newestFirst: readonly FitnessMetric[], type: MetricType): FitnessMetric[] {
  const ofType = newestFirst.filter(({ metric_type }) => metric_type === type);
  if (!hasOneADay(type)) return ofType;
  const days = new Set<string>();
  return ofType.filter(({ measured_at, source }) => {
    const day = toDateString(measured_at);
    const isLast = !days.has(day);
    days.add(day);
    return isLast || source === 'manual';
  });
}

/** The change is that to the day before. */
function lastOfDayBefore(newestFirst: readonly FitnessMetric[], index: number) {
  const day = toDateString(newestFirst[index]!.measured_at);
  return newestFirst.find(
    ({ measured_at }, place) => place > index && toDateString(measured_at) !== day,
  );
}

const shortNames: { [Type in MetricType]?: TextKey } = {
  respiratory_rate: 'health.metrics.respiratoryRateShort',
  body_fat: 'health.metrics.bodyFatShort',
};

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { gap: spacing.md },
    count: { ...typography.caption, color: colors.textSecondary },
  }),
);
