import { addDays, daysBetween, parseDate, toDateString } from './days';

/** The user's choice, from `week_start_day`; anything unknown counts as Monday. */
export type WeekStart = string | null | undefined;

export interface Week {
  /** Day keys, six days apart. */
  startDate: string;
  endDate: string;
}

const DAY_NAMES = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

const dayKeys = [
  'sunday',
  'monday',
  'tuesday',
  'wednesday',
  'thursday',
  'friday',
  'saturday',
] as const;

/** In English, as the keys of the texts have it. */
export const getDayOfWeekName = (date: string | Date) => dayKeys[parseDate(date).getDay()]!;

/** The weekday on which weeks begin, counted as `Date` does: 0 is Sunday. */
export function getWeekStartOffset(weekStart: WeekStart): number {
  if (weekStart === 'sunday') return 0;
  return weekStart === 'saturday' ? 6 : 1;
}

/** 0 on the first day of the week to 6 on the last. */
export function getDayIndexInWeek(date: string | Date, weekStart: WeekStart): number {
  return (parseDate(date).getDay() - getWeekStartOffset(weekStart) + 7) % 7;
}

/** The week that the date lies in. */
export function getWeekBoundaries(date: string | Date, weekStart: WeekStart): Week {
  const start = addDays(parseDate(date), -getDayIndexInWeek(date, weekStart));
  return { startDate: toDateString(start), endDate: toDateString(addDays(start, 6)) };
}

/** 0 is the current week, -1 the week before, 1 the week after. */
export function getWeekBoundariesByOffset(
  weeks: number,
  weekStart: WeekStart,
  now: Date = new Date(),
): Week {
  return getWeekBoundaries(addDays(now, weeks * 7), weekStart);
}

/** The seven days of the week that the date lies in. */
export function getDaysOfWeek(date: string | Date, weekStart: WeekStart): string[] {
  const { startDate } = getWeekBoundaries(date, weekStart);
  return Array.from({ length: 7 }, (_, index) => getDateForDayInWeek(startDate, index));
}

/** The first day of the week that the date lies in. */
export function snapToWeekStart(date: string | Date, weekStart: WeekStart): string {
  return getWeekBoundaries(date, weekStart).startDate;
}

export function getDateForDayInWeek(startDate: string, dayIndex: number): string {
  return toDateString(addDays(parseDate(startDate), dayIndex));
}

/** Both bounds belong to the week. */
export function isDateInWeek(day: string, startDate: string, endDate: string): boolean {
  return startDate <= day && day <= endDate;
}

/** By ISO 8601: a week runs from Monday and belongs to the year of its Thursday. */
export function getWeekNumber(date: string | Date): number {
  const thursday = addDays(parseDate(date), 3 - getDayIndexInWeek(date, 'monday'));
  const newYear = new Date(thursday.getFullYear(), 0, 1);
  return Math.ceil(daysBetween(newYear, thursday, true) / 7);
}

/** English, for keys and codes; `getDayOfWeek` names days in the user's language. */
export function getOrderedDayNames(weekStart: WeekStart, short = true): string[] {
  const first = getWeekStartOffset(weekStart);
  const names = [...DAY_NAMES.slice(first), ...DAY_NAMES.slice(0, first)];
  return short ? names.map((name) => name.slice(0, 3)) : names;
}
