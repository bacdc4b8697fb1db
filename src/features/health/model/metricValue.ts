import { i18n } from '@/i18n';
import type { TextKey } from '@/i18n/textKey';
import { formatPercent, numberForField } from '@/shared/formatNumber';
import type { MetricType } from './fitnessMetric';
import { METRIC_DECIMALS, METRIC_UNITS } from './metricTypes';

const decimalsOf = (type: MetricType) => METRIC_DECIMALS[type] ?? 0;

/** What rounds to 0 has no sign. */
const shown = (type: MetricType, value: number) => Number(value.toFixed(decimalsOf(type)));

/** With the decimals of its type: "72.5", "12345". */
export const formatMetricValue = (type: MetricType, value: number) =>
  numberForField(shown(type, value).toFixed(decimalsOf(type)));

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

/** "72.5 kg". */
export function writeMetric(type: MetricType, value: number): string {
  const unit = metricUnit(type) ?? '';
  if (unit === '%') return formatPercent(shown(type, value), decimalsOf(type));
  return `${formatMetricValue(type, value)}\u00a0${unit}`.trim();
}

/** "+0.5", "-0.3", "0.0". */
export const writeMetricChange = (type: MetricType, change: number) =>
  (shown(type, change) > 0 ? '+' : '') + formatMetricValue(type, change);
