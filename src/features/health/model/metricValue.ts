import { formatNumber } from '@/app/shared/formatNumber';
import { i18n } from '@/i18n';
import type { TextKey } from '@/i18n/textKey';
import type { MetricType } from './fitnessMetric';
import { METRIC_DECIMALS, METRIC_UNITS } from './metricTypes';

/** With the decimals of its type: "72.5". What rounds to 0 has no sign. */
export function formatMetricValue(type: MetricType, value: number): string {
  const decimals = METRIC_DECIMALS[type] ?? 0;
  return formatNumber(Number(value.toFixed(decimals)), decimals);
}

/** Those that aren't the same in every language. */
const unitKeys: { [Type in MetricType]?: TextKey } = {
  resting_hr: 'diary.bpm',
  respiratory_rate: 'health.metrics.units.breaths',
  steps: 'health.metrics.units.steps',
};

/** As the user's language writes it; records hold `METRIC_UNITS`. */
export function metricUnit(type: MetricType): string {
  const key = unitKeys[type];
  return key ? i18n.t(key) : METRIC_UNITS[type];
}
