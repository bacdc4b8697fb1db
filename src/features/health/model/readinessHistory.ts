import { addDays, toDateString } from '@/shared/days';
import { buildRecoveryInput, type HealthRecords } from './recoveryInput';
import { calculateRecoveryScore } from './recoveryScore';

/** More days than any part of a score looks back. */
export const READINESS_LOOKBACK_DAYS = 32;

export interface ReadinessDay {
  date: string;
  score: number | null;
  /** The form. */
  tsb: number | null;
}

/** What may count on one of these days. */
export function recentRecords(
  { metrics, sleeps, cycles, entries = [] }: HealthRecords,
  days: number,
  today: Date,
): HealthRecords {
  const from = addDays(today, -days - READINESS_LOOKBACK_DAYS);
  const firstDay = toDateString(from);
  return {
    metrics: metrics.filter(({ measured_at }) => Date.parse(measured_at) >= from.getTime()),
    sleeps: sleeps.filter(({ date }) => date >= firstDay),
    cycles,
    entries: entries.filter(({ entry_date }) => entry_date >= firstDay),
  };
}

/** The score of each of the last days, oldest first, as it was in the evening. */
export function readinessHistory(
  records: HealthRecords,
  tsbByDay: ReadonlyMap<string, number>,
  days = 30,
  today = new Date(),
): ReadinessDay[] {
  // Each day looks at all that is left.
  const recent = recentRecords(records, days, today);
  return Array.from({ length: days }, (_, index) => {
    const day = addDays(today, index + 1 - days);
    const date = toDateString(day);
    const tsb = tsbByDay.get(date) ?? null;
    return { date, score: calculateRecoveryScore(buildRecoveryInput(recent, tsb, day)).score, tsb };
  });
}
