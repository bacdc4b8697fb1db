import {
  calculateStatistics,
  MAX_PERIOD_LENGTH,
  newestFirst,
} from '@/features/health/model/cycleAnalysis';
import type { FemaleCycle } from '@/features/health/model/femaleCycle';
import { dayAfter, daysBetween } from '@/shared/days';

/** The cycle whose period ended on the day; none when it would be too long, since its start was never logged. */
export function cycleOfPeriodEnd(
  cycles: readonly FemaleCycle[],
  day: string,
): FemaleCycle | undefined {
  const last = newestFirst(cycles).find(({ start_date }) => start_date <= day);
  return last && daysBetween(last.start_date, day, true) <= MAX_PERIOD_LENGTH ? last : undefined;
}

/** When the period began that ended on the day, going by the athlete's average. */
export function likelyStart(cycles: readonly FemaleCycle[], day: string): string {
  return dayAfter(day, 1 - calculateStatistics(cycles).average_period_length);
}

/** When a period that began on the day is likely to end. */
export const likelyEnd = (cycles: readonly FemaleCycle[], start: string): string =>
  dayAfter(start, calculateStatistics(cycles).average_period_length - 1);

/** Two starts so near to each other are most often one, with a slip in the date. */
const NEAR_DAYS = 14;

export const startNear = (cycles: readonly FemaleCycle[], day: string): string | undefined =>
  newestFirst(cycles).find(({ start_date }) => Math.abs(daysBetween(start_date, day)) <= NEAR_DAYS)
    ?.start_date;

interface Days {
  /** None without an earlier cycle. */
  min?: string;
  max: string;
}

/**
 * The days that an edited cycle may start and its period end on: between the starts of its neighbours, and with
 * no period of more than 20 days. `start` and `end` are what the form holds.
 */
export function permittedDays(
  cycles: readonly FemaleCycle[],
  id: string,
  { start, end, today }: { start: string; end?: string | null; today: string },
): { start: Days; end: Days } {
  const edited = cycles.find((cycle) => cycle.id === id);
  const others = newestFirst(cycles).filter((cycle) => cycle.id !== id);
  const place = edited?.start_date ?? start;
  const before = others.find(({ start_date }) => start_date < place)?.start_date;
  const after = others.findLast(({ start_date }) => start_date > place)?.start_date;
  const last = after ? dayAfter(after, -1) : today;
  const earliest = [before && dayAfter(before), end && dayAfter(end, 1 - MAX_PERIOD_LENGTH)];
  return {
    start: { min: latest(earliest), max: end && end < last ? end : last },
    end: { min: start, max: [dayAfter(start, MAX_PERIOD_LENGTH - 1), last, today].sort()[0]! },
  };
}

const latest = (days: readonly (string | null | undefined)[]) =>
  days.filter(Boolean).sort().at(-1) as string | undefined;
