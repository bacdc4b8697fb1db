import { addDays, parseDate, toDateString, twoDigits } from '@/shared/days';

/** Day keys; both can be chosen. */
export interface DayBounds {
  first: string;
  last: string;
}

// A "part" is how a day key begins: a year "2024", a month "2024-02" or the whole day.

/** Whether the bounds leave no day of the part. */
export function isOutside(part: string, { first, last }: DayBounds): boolean {
  return part < first.slice(0, part.length) || part > last.slice(0, part.length);
}

export function clampDay(day: string, { first, last }: DayBounds): string {
  if (day < first) return first;
  return day > last ? last : day;
}

export function daysOfMonth(month: string): string[] {
  const [year, monthNumber] = month.split('-').map(Number) as [number, number];
  const count = new Date(year, monthNumber, 0).getDate();
  return Array.from({ length: count }, (_, index) => `${month}-${twoDigits(index + 1)}`);
}

/** The same day in another year or month; the 31st is the last day where there are fewer. */
export function moveDayInto(part: string, day: string): string {
  const moved = part + day.slice(part.length);
  const days = daysOfMonth(moved.slice(0, 7));
  return days.includes(moved) ? moved : days.at(-1)!;
}

export function stepDays(day: string, n: number): string {
  return toDateString(addDays(parseDate(day), n));
}

export function stepMonths(day: string, n: number): string {
  const month = parseDate(`${day.slice(0, 7)}-01`);
  month.setMonth(month.getMonth() + n);
  return moveDayInto(toDateString(month).slice(0, 7), day);
}
