// Days of the device's time zone, as three wheels show them.

/** How far the years reach back when nobody says from when. */
export const MAX_AGE_YEARS = 120;
/** Where the wheels stand while there is no date. */
export const DEFAULT_BIRTH_AGE_YEARS = 15;

export interface YearMonthDay {
  year: number;
  /** 1 to 12. */
  month: number;
  day: number;
}

export function daysInMonth(year: number, month: number): number {
  return new Date(year, month, 0).getDate();
}

/** Newest first, and at least one. */
export function birthYearOptions(earliest?: Date, latest?: Date, today = new Date()): number[] {
  const last = (latest ?? today).getFullYear();
  const first = earliest?.getFullYear() ?? last - MAX_AGE_YEARS;
  return Array.from({ length: Math.max(1, last - first + 1) }, (_, index) => last - index);
}

export function defaultBirthDate(earliest?: Date, latest?: Date, today = new Date()): Date {
  const start = new Date(today.getFullYear() - DEFAULT_BIRTH_AGE_YEARS, 0, 1);
  return clampToBounds(start, earliest, latest);
}

export function clampToBounds(date: Date, earliest?: Date, latest?: Date): Date {
  if (earliest && date < earliest) return new Date(earliest);
  if (latest && date > latest) return new Date(latest);
  return date;
}

/** A day that the month lacks becomes its last one. */
export function applyWheelChange(
  wheels: YearMonthDay,
  change: Partial<YearMonthDay>,
): YearMonthDay {
  const next = { ...wheels, ...change };
  const day = Math.min(Math.max(next.day, 1), daysInMonth(next.year, next.month));
  return { ...next, day };
}

export function toYearMonthDay(date: Date): YearMonthDay {
  return { year: date.getFullYear(), month: date.getMonth() + 1, day: date.getDate() };
}

export function fromYearMonthDay({ year, month, day }: YearMonthDay): Date {
  return new Date(year, month - 1, day);
}

/** January first. */
export function monthLabels(language: string): string[] {
  const { format } = new Intl.DateTimeFormat(language, { month: 'long', timeZone: 'UTC' });
  return Array.from({ length: 12 }, (_, month) => format(Date.UTC(2024, month, 15)));
}
