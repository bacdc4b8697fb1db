import type { FitnessMetric, MetricType } from '@/features/health/model/fitnessMetric';
import { addDays, toDateString } from '@/shared/days';
import { meanOf } from '@/shared/mean';

// An athlete's measured values in the days before an instant. All lists are of one athlete.

type Metrics = readonly FitnessMetric[];

/** Imported values of a morning are stamped at noon: whatever looks at a day looks at all of it. */
export function endOfDay(date: Date): Date {
  const end = new Date(date);
  end.setHours(23, 59, 59, 999);
  return end;
}

function valuesIn(metrics: Metrics, type: MetricType, days: number, end: Date): number[] {
  const [from, to] = [addDays(end, -days).getTime(), end.getTime()];
  return metrics.flatMap(({ metric_type, measured_at, value }) => {
    if (metric_type !== type) return [];
    const time = Date.parse(measured_at);
    return time >= from && time <= to ? Number(value) : [];
  });
}

const windowMean = (type: MetricType, defaultDays: number) =>
  function mean(metrics: Metrics, days = defaultDays, end = new Date()): number | null {
    return meanOf(valuesIn(metrics, type, days, end));
  };

/** What counts as the present value. */
const CURRENT_DAYS = 3;

export const calculateHRVBaseline = windowMean('hrv', 30);
export const calculateHRVRollingAverage = windowMean('hrv', CURRENT_DAYS);
export const calculateRestingHRBaseline = windowMean('resting_hr', 7);
export const calculateRestingHRRollingAverage = windowMean('resting_hr', CURRENT_DAYS);

/** Whether the mean of the last days has no value before them to be compared with. */
export function isFirstMean(metrics: Metrics, type: MetricType, days: number, end: Date): boolean {
  const { length } = valuesIn(metrics, type, CURRENT_DAYS, end);
  return length > 0 && length === valuesIn(metrics, type, days, end).length;
}

/** How much the heart-rate variability varies, in percent of its mean. */
export function calculateHRVCV(metrics: Metrics, days = 7, end = new Date()): number | null {
  const values = valuesIn(metrics, 'hrv', days, end);
  const mean = meanOf(values);
  if (values.length < 3 || !mean) return null;
  const variance = meanOf(values.map((value) => (value - mean) ** 2))!;
  return (Math.sqrt(variance) / mean) * 100;
}

/** Days in UTC on which the heart-rate variability was measured. */
export function countHRVDataDays(metrics: Metrics, days = 30, end = new Date()): number {
  const [from, to] = [addDays(end, -days), end];
  const measured = metrics
    .filter(({ metric_type }) => metric_type === 'hrv')
    .map(({ measured_at }) => new Date(measured_at))
    .filter((time) => time >= from && time <= to);
  return new Set(measured.map((time) => time.toISOString().slice(0, 10))).size;
}

/** The newest value of today or yesterday. */
export function getRecentMetric(
  metrics: Metrics,
  type: MetricType,
  now = new Date(),
): number | null {
  const days = [toDateString(now), toDateString(addDays(now, -1))];
  const [newest] = metrics
    .filter(({ metric_type }) => metric_type === type)
    .filter(({ measured_at }) => days.includes(toDateString(measured_at)))
    .sort((a, b) => Date.parse(b.measured_at) - Date.parse(a.measured_at));
  return newest?.value ?? null;
}
