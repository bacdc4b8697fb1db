import { i18n } from '@/i18n';
import { formatDateDigits } from '@/shared/dateFormat';
import { twoDigits } from '@/shared/days';

const YEAR_FIRST = /^(?<year>\d{4})-(?<month>\d{1,2})-(?<day>\d{1,2})$/;
const DAY_FIRST = /^(?<day>\d{1,2})\s*[./-]\s*(?<month>\d{1,2})\s*[./-]\s*(?<year>\d{4})$/;

/** "24.8.2026" as the day key "2026-08-24"; null for what is no date, or no day that exists. */
export function normaliseDateInput(text: string | null | undefined): string | null {
  const typed = text?.trim() ?? '';
  const parts = (YEAR_FIRST.exec(typed) ?? DAY_FIRST.exec(typed))?.groups;
  if (!parts) return null;
  const [month, day] = [Number(parts.month), Number(parts.day)];
  const key = `${parts.year}-${twoDigits(month)}-${twoDigits(day)}`;
  // Another month's day would move on into the next month.
  const date = new Date(`${key}T00:00:00Z`);
  return !Number.isNaN(date.getTime()) && date.toISOString().startsWith(key) ? key : null;
}

/**
 * A stored day as its field shows it, and as `normaliseDateInput` reads it again: as the language writes
 * it, but English, where the month may come first. What is no day stays as it is.
 */
export function dateForField(stored: string): string {
  const day = i18n.language === 'en' ? null : normaliseDateInput(stored);
  return day ? formatDateDigits(day) : stored;
}

/** An empty text is no mistake. */
export function isUnreadableDate(text: string | null | undefined): boolean {
  return Boolean(text?.trim()) && normaliseDateInput(text) === null;
}
