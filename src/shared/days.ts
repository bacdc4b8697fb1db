/**
 * Calendar days of the device's time zone. A day key is a day as records store it, "YYYY-MM-DD";
 * it stands for noon of that day, which stays on the day whatever a time zone or a change to
 * summer time does.
 */

const DAY_KEY = /^\d{4}-\d{2}-\d{2}$/;
const MS_PER_UTC_DAY = 86_400_000;

export const isDayKey = (value: unknown): value is string =>
  typeof value === 'string' && DAY_KEY.test(value);

/** Never fails: what is empty or can't be read stands for now. */
export function parseDate(
  value: string | number | Date | null | undefined,
  now: Date = new Date(),
): Date {
  if (!value) return new Date(now);
  const date = new Date(isDayKey(value) ? `${value}T12:00:00` : value);
  return Number.isNaN(date.getTime()) ? new Date(now) : date;
}

/** The day key of a date, or of the instant that a text names. */
export function toDateString(value: string | Date): string {
  const date = parseDate(value);
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
}

/** "07:05", as records store a time of day; not in the words of a language. */
export function toTimeString(date: Date): string {
  return `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}

/** The same time of day, n calendar days later. */
export function addDays(date: Date, n: number): Date {
  const moved = new Date(date);
  moved.setDate(moved.getDate() + n);
  return moved;
}

/** Of day keys; earlier with a negative number. */
export const dayAfter = (day: string, n = 1) => toDateString(addDays(parseDate(day), n));

/** Calendar days from the first day to the second, negative when that one is earlier. */
export function daysBetween(
  first: string | Date,
  second: string | Date,
  inclusive = false,
): number {
  const days = (startOfUtcDay(second) - startOfUtcDay(first)) / MS_PER_UTC_DAY;
  return inclusive ? days + 1 : days;
}

/** Of the same calendar day: in UTC all days are equally long. */
function startOfUtcDay(value: string | Date): number {
  const date = parseDate(value);
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate());
}

/** The n days that end with the day of `end`, oldest first. */
export function lastNDayKeys(n: number, end: Date = new Date()): string[] {
  return Array.from({ length: Math.max(0, n) }, (_, index) =>
    toDateString(addDays(end, index + 1 - n)),
  );
}

/**
 * The day of a plan's session. Week 1 runs from the plan's first day, whatever weekday that is;
 * `dayOfWeek` counts from 1, Monday, to 7, Sunday.
 */
export function plannedSessionDate(
  planStart: string | Date,
  weekNumber: number,
  dayOfWeek: number,
): string {
  const start = parseDate(planStart);
  const daysAhead = (((dayOfWeek - start.getDay()) % 7) + 7) % 7;
  return toDateString(addDays(start, (weekNumber - 1) * 7 + daysAhead));
}

/** "05", as days and times are stored. */
export function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}
