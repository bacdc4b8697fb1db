import { rangeOfMonths, type StatsDateRange } from '@/features/trainingload/model/statsPeriod';
import { addDays, daysBetween, parseDate, toDateString } from '@/shared/days';

export type { StatsDateRange };

/** In the order in which they are offered. */
export const TIME_PERIODS = ['1month', '3months', '6months', '1year', '3years', 'all'] as const;

export type StatsPeriod = (typeof TIME_PERIODS)[number];

export const DEFAULT_STATS_PERIOD: StatsPeriod = '6months';

const monthsOf = { '1month': 1, '3months': 3, '6months': 6, '1year': 12, '3years': 36 };

/** No shooting is older. */
const FIRST_DAY = '2000-01-01';

/** The period up to today, and the one of the same kind before it. "all" begins on the first day given. */
export function getStatsDateRange(
  period: StatsPeriod,
  firstDay: string = FIRST_DAY,
  today = toDateString(new Date()),
): StatsDateRange {
  if (period !== 'all') return rangeOfMonths(monthsOf[period], today);
  const prevEnd = addDays(parseDate(firstDay), -1);
  return {
    start: firstDay,
    end: today,
    prevStart: toDateString(addDays(prevEnd, -daysBetween(firstDay, today))),
    prevEnd: toDateString(prevEnd),
  };
}

type MaybeDay = string | null | undefined;

/** A shooting dated after today counts as well. */
export function isInStatsWindow(day: MaybeDay, { start }: StatsDateRange): boolean {
  return Boolean(day) && day! >= start;
}

export function isInPreviousStatsWindow(
  day: MaybeDay,
  { prevStart, prevEnd }: StatsDateRange,
): boolean {
  return Boolean(day) && day! >= prevStart && day! <= prevEnd;
}
