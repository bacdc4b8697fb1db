import { addDays, parseDate, toDateString } from '@/shared/days';
import { getWeekBoundaries } from '@/shared/weeks';
import type { DiaryEntry } from '../model/diaryEntry';
import { entriesByDay } from './entriesByDay';

export interface HeatmapDay {
  date: string;
  /** -1 for a day to come. */
  count: number;
  entries: readonly DiaryEntry[];
}

/** So many weeks up to the current one, each from its first day to its last. */
export function heatmapWeeks(
  entries: readonly DiaryEntry[],
  count: number,
  startsOnMonday: boolean,
  now = new Date(),
): HeatmapDay[][] {
  const byDay = entriesByDay(entries);
  const today = toDateString(now);
  const week = getWeekBoundaries(now, startsOnMonday ? 'monday' : 'sunday');
  const start = addDays(parseDate(week.startDate), -7 * (count - 1));
  const dayAt = (index: number): HeatmapDay => {
    const date = toDateString(addDays(start, index));
    if (date > today) return { date, count: -1, entries: [] };
    const written = byDay.get(date) ?? [];
    return { date, count: written.length, entries: written };
  };
  return Array.from({ length: count }, (_, column) =>
    Array.from({ length: 7 }, (_, row) => dayAt(column * 7 + row)),
  );
}

export function heatmapTotals(weeks: readonly HeatmapDay[][]) {
  const days = weeks.flat();
  const active = days.filter(({ count }) => count > 0);
  return {
    totalEntries: active.reduce((sum, { count }) => sum + count, 0),
    activeDays: active.length,
    /** Percent of all days, those to come included. */
    rate: days.length > 0 ? Math.round((active.length / days.length) * 100) : 0,
  };
}

export type Consistency = 'excellent' | 'good' | 'moderate' | 'needs_work';

export function consistencyOf(rate: number): Consistency {
  if (rate >= 80) return 'excellent';
  if (rate >= 60) return 'good';
  return rate >= 40 ? 'moderate' : 'needs_work';
}

/** The columns above which a month is named, with its first days that show there. */
export function monthMarks(weeks: readonly HeatmapDay[][]): { column: number; date: string }[] {
  const marks: { column: number; date: string }[] = [];
  weeks.forEach((week, column) => {
    for (const { date } of week) {
      const isNamed = marks.at(-1)?.date.slice(0, 7) === date.slice(0, 7);
      if (!isNamed && Number(date.slice(8)) <= 7) marks.push({ column, date });
    }
  });
  return marks;
}
