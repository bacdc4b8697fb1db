import type { Event } from '@/features/events/model/event';
import type { Language } from '@/i18n/languages';

/** Null for what is no calendar day: devices of any version write these fields. */
function readDay(value: unknown): Date | null {
  const day = /^\d{4}-\d\d-\d\d/.exec(String(value ?? ''))?.[0];
  const date = new Date(`${day}T00:00:00Z`);
  return Number.isNaN(date.getTime()) ? null : date;
}

/** The server doesn't know where its reader is: its English is that of Europe. */
export const localeOf = (language: Language) => (language === 'en' ? 'en-GB' : language);

type DateStyle = 'medium' | 'long';

/** To make one takes much longer than to use it, and a document may have thousands of days. */
const formatters = new Map<string, Intl.DateTimeFormat>();

function formatterOf(language: Language, dateStyle: DateStyle): Intl.DateTimeFormat {
  const key = `${language} ${dateStyle}`;
  const formatter =
    formatters.get(key) ??
    new Intl.DateTimeFormat(localeOf(language), { dateStyle, timeZone: 'UTC' });
  formatters.set(key, formatter);
  return formatter;
}

export function formatDay(
  value: unknown,
  language: Language,
  dateStyle: DateStyle = 'medium',
): string {
  const date = readDay(value);
  return date ? formatterOf(language, dateStyle).format(date) : '';
}

/** "12 Jan" */
export function formatDayAndMonth(day: string, language: Language): string {
  const format = { day: 'numeric', month: 'short', timeZone: 'UTC' } as const;
  return new Intl.DateTimeFormat(localeOf(language), format).format(new Date(`${day}T00:00:00Z`));
}

/** The first and the last day; null without a first one. */
export function daysOf({ event_date, end_date }: Event): { first: Date; last: Date } | null {
  const [first, end] = [readDay(event_date), readDay(end_date)];
  return first && { first, last: end && end > first ? end : first };
}
