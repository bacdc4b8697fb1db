import { addDays, parseDate, toDateString } from '@/shared/days';
import { groupBy } from '@/shared/groupBy';
import { mean } from '@/shared/mean';
import type { FitnessMetric, MetricType } from '../model/fitnessMetric';

export interface MetricPoint {
  /** The local one. */
  day: string;
  value: number;
}

/** A day's last one counts, since watches repeat what the scale said; of the other types a day has its mean. */
export const hasOneADay = (type: MetricType) => type === 'weight' || type === 'body_fat';

/** The values of one type from the first to the last day, oldest first. */
export function metricPoints(
  metrics: readonly FitnessMetric[],
  type: MetricType,
  from: string,
  to: string,
): MetricPoint[] {
  // Years of values are left out by their texts alone: no time zone is two days away.
  const earliest = toDateString(addDays(parseDate(from), -2));
  const points = metrics
    .filter(({ metric_type, measured_at }) => metric_type === type && measured_at >= earliest)
    .map(({ measured_at, value }) => ({ time: Date.parse(measured_at), value: Number(value) }))
    .filter(({ time, value }) => Number.isFinite(time) && Number.isFinite(value))
    .sort((a, b) => a.time - b.time)
    .map(({ time, value }) => ({ day: toDateString(new Date(time)), value }))
    .filter(({ day }) => day >= from && day <= to);
  return [...groupBy(points, ({ day }) => day)].map(([day, ofDay]) => {
    const values = ofDay.map(({ value }) => value);
    return { day, value: hasOneADay(type) ? values.at(-1)! : mean(values) };
  });
}

/** The mean of each value and those before it, so many together; null where there are too few. */
export function rollingAverages(values: readonly number[], size: number): (number | null)[] {
  return values.map((_, index) =>
    size < 2 || index + 1 < size ? null : mean(values.slice(index + 1 - size, index + 1)),
  );
}
