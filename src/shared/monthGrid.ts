import { addDays, parseDate, toDateString } from './days';
import { getDayIndexInWeek, type WeekStart } from './weeks';

/** A month's days in weeks; null stands for a day of another month. */
export function monthGrid(month: string, weekStart: WeekStart): (string | null)[][] {
  const first = parseDate(`${month}-01`);
  const start = addDays(first, -getDayIndexInWeek(first, weekStart));
  const weeks: (string | null)[][] = [];
  for (let day = start; toDateString(day).slice(0, 7) <= month; day = addDays(day, 7)) {
    const week = Array.from({ length: 7 }, (_, index) => toDateString(addDays(day, index)));
    weeks.push(week.map((key) => (key.startsWith(month) ? key : null)));
  }
  return weeks;
}

/** "YYYY-MM", so many months later. What is no month stays as it is. */
export function addMonths(month: string, count: number): string {
  if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(month)) return month;
  const date = parseDate(`${month}-01`);
  date.setMonth(date.getMonth() + count);
  return toDateString(date).slice(0, 7);
}
