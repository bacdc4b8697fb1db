import { isDayKey, parseDate, toDateString } from '@/shared/days';
import type { FitnessMetric } from './fitnessMetric';

const HOUR_MS = 3_600_000;

type Dated = Pick<FitnessMetric, 'metric_type' | 'measured_at' | 'health_source_id'>;

/**
 * An imported day's value is stamped with noon of where it was read, which is of another day elsewhere; its source id
 * names the day. A date that the user gave it holds, though: then its instant is noon of the named day nowhere.
 */
function importedDay({ metric_type, measured_at, health_source_id }: Dated): string | null {
  const day = String(health_source_id).replace(`${metric_type}_`, '');
  // Its own moment tells when a VO2max was measured.
  if (!isDayKey(day) || metric_type === 'vo2max') return null;
  const hoursAhead = (Date.parse(`${day}T12:00:00Z`) - Date.parse(measured_at)) / HOUR_MS;
  // From Hawaii to New Zealand. Less than a day, so that no instant is noon of two days.
  return hoursAhead >= -10 && hoursAhead <= 13 ? day : null;
}

/** The same on all devices and the server: of what has no day of its own, the one in UTC. */
export const metricDay = (metric: Dated): string | null =>
  importedDay(metric) ?? String(metric.measured_at).match(/^\d{4}-\d\d-\d\d/)?.[0] ?? null;

/** With an instant that lies on the value's day here. */
export function atItsDay<Metric extends Dated>(metric: Metric): Metric {
  const day = importedDay(metric);
  if (!day || toDateString(metric.measured_at) === day) return metric;
  return { ...metric, measured_at: parseDate(day).toISOString() };
}
