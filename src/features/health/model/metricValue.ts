import { formatNumber } from '@/app/shared/formatNumber';
import type { MetricType } from './fitnessMetric';
import { METRIC_DECIMALS } from './metricTypes';

/** With the decimals of its type: "72.5". What rounds to 0 has no sign. */
export function formatMetricValue(type: MetricType, value: number): string {
  const decimals = METRIC_DECIMALS[type] ?? 0;
  return formatNumber(Number(value.toFixed(decimals)), decimals);
}
