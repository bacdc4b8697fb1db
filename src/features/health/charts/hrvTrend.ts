import { mean, standardDeviation } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import { type MetricPoint, rollingAverages } from './metricPoints';

/** A week of mornings. */
const BASELINE_DAYS = 7;
/** Two sides of three days are compared, in percent. */
const TREND_DAYS = 3;
const TREND_CHANGE = 5;

/** What days of heart-rate variability say, the oldest first; all in milliseconds. */
export function hrvTrend(points: readonly MetricPoint[]) {
  const values = points.map(({ value }) => rounded(value));
  const averages = rollingAverages(
    points.map(({ value }) => value),
    BASELINE_DAYS,
  );
  return {
    values,
    averages: averages.map((average) => average && rounded(average)),
    min: Math.min(...values),
    max: Math.max(...values),
    baseline: rounded(mean(values.slice(-BASELINE_DAYS))),
    trend: trendOf(values),
    variability: variabilityOf(values),
  };
}

function trendOf(values: readonly number[]): 'improving' | 'declining' | 'stable' {
  if (values.length < 2 * TREND_DAYS) return 'stable';
  const before = mean(values.slice(-2 * TREND_DAYS, -TREND_DAYS));
  const change = rounded(((mean(values.slice(-TREND_DAYS)) - before) / before) * 100, 1000);
  if (change > TREND_CHANGE) return 'improving';
  return change < -TREND_CHANGE ? 'declining' : 'stable';
}

function variabilityOf(values: readonly number[]): 'low' | 'moderate' | 'high' {
  const percent = (standardDeviation(values) / mean(values)) * 100;
  if (percent < 10) return 'low';
  return percent < 20 ? 'moderate' : 'high';
}
