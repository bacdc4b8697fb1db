import { addDays, parseDate, toDateString } from '@/shared/days';

/** In the order in which they are offered. */
export const STATS_PERIODS = [
  'last7days',
  'last30days',
  'month',
  '3months',
  '6months',
  'year',
  'thisYear',
] as const;

export type StatsPeriod = (typeof STATS_PERIODS)[number];

/** Day keys, all included. The two periods need not be equally long. */
export interface StatsDateRange {
  start: string;
  /** Today. */
  end: string;
  prevStart: string;
  prevEnd: string;
}

const rollingDays = { last7days: 7, last30days: 30 };
const rollingMonths = { '3months': 3, '6months': 6, year: 12 };

/** The months up to today, and as many before them. Days that a month lacks run on into the next one. */
export function rangeOfMonths(months: number, today: string): StatsDateRange {
  const monthsBefore = (date: Date) =>
    new Date(date.getFullYear(), date.getMonth() - months, date.getDate(), 12);
  const start = monthsBefore(parseDate(today));
  const prevEnd = addDays(start, -1);
  return {
    start: toDateString(start),
    end: today,
    prevStart: toDateString(monthsBefore(prevEnd)),
    prevEnd: toDateString(prevEnd),
  };
}

/** The period up to today, and the one of the same kind before it. */
export function getPeriodDateRange(
  period: StatsPeriod,
  today = toDateString(new Date()),
): StatsDateRange {
  const now = parseDate(today);
  const [year, month, date] = [now.getFullYear(), now.getMonth(), now.getDate()];
  // At noon, which every day has.
  const day = (...[y, m, d]: [number, number, number]) => toDateString(new Date(y, m, d, 12));

  if (period === 'month') {
    const lastOfPrevious = new Date(year, month, 0).getDate();
    return {
      start: day(year, month, 1),
      end: today,
      prevStart: day(year, month - 1, 1),
      prevEnd: day(year, month - 1, Math.min(date, lastOfPrevious)),
    };
  }
  if (period === 'thisYear') {
    return {
      start: day(year, 0, 1),
      end: today,
      prevStart: day(year - 1, 0, 1),
      prevEnd: day(year - 1, month, date),
    };
  }
  if (period in rollingMonths) {
    return rangeOfMonths(rollingMonths[period as keyof typeof rollingMonths], today);
  }
  const days = rollingDays[period as keyof typeof rollingDays] ?? rollingDays.last30days;
  return {
    start: day(year, month, date - days + 1),
    end: today,
    prevStart: day(year, month, date - 2 * days + 1),
    prevEnd: day(year, month, date - days),
  };
}
