import { i18n } from '@/i18n';
import { deviceRegion, has24HourClock } from '@/platform/locales';
import { daysBetween, parseDate, toDateString } from './days';

// A screen that shows dates needs only this file.
export { daysBetween, parseDate, toDateString };

/** What is empty or can't be read stands for now. */
type DateValue = Parameters<typeof parseDate>[0];

/** The language decides about order, signs and the 12-hour clock; English leaves that to the device. */
const formats = {
  date: { day: 'numeric', month: 'short', year: 'numeric' },
  dayAndMonth: { day: 'numeric', month: 'short' },
  monthAndYear: { month: 'long', year: 'numeric' },
  month: { month: 'short' },
  weekdayAndDay: { weekday: 'short', day: 'numeric' },
  weekdayAndDate: { weekday: 'short', day: 'numeric', month: 'short' },
  dateWithWeekday: { weekday: 'short', day: 'numeric', month: 'short', year: 'numeric' },
  weekday: { weekday: 'short' },
  longDay: { weekday: 'long', day: 'numeric', month: 'long' },
  digits: { day: 'numeric', month: 'numeric', year: 'numeric' },
  dayAndMonthDigits: { day: 'numeric', month: 'numeric' },
  longDate: { day: 'numeric', month: 'long', year: 'numeric' },
  clock: { hour: '2-digit', minute: '2-digit' },
} satisfies Record<string, Intl.DateTimeFormatOptions>;

type Format = keyof typeof formats;

let englishTag: string | undefined;

/** English has the day or the month first, and 12 or 24 hours, as people write it where the device is at home. */
function localeOf(language: string): string {
  if (language !== 'en') return language;
  if (!englishTag) {
    const region = deviceRegion() ?? 'US';
    const known = new Intl.DateTimeFormat(`en-${region}`).resolvedOptions().locale;
    // Older devices take a region that they don't know for the United States.
    englishTag = known === 'en' && region !== 'US' ? 'en-GB' : `en-${region}`;
  }
  return englishTag;
}

const formatters = new Map<string, Intl.DateTimeFormat>();

/** Made once a language, since lists write thousands of dates. */
function formatterFor(format: Format): Intl.DateTimeFormat {
  const language = i18n.language || 'en';
  const key = `${language} ${format}`;
  let formatter = formatters.get(key);
  if (!formatter) {
    const hours = language === 'en' && format === 'clock' ? has24HourClock() : null;
    formatter = new Intl.DateTimeFormat(localeOf(language), {
      ...formats[format],
      ...(hours !== null && { hourCycle: hours ? 'h23' : 'h12' }),
      timeZone: 'UTC',
    });
    formatters.set(key, formatter);
  }
  return formatter;
}

/**
 * The local date and time moved to UTC. A formatter would keep the time zone in which it was made,
 * and people travel while the app is open.
 */
function inUtc(value: DateValue): number {
  const date = parseDate(value);
  return date.getTime() - date.getTimezoneOffset() * 60_000;
}

const formatAs = (format: Format) => (value: DateValue) =>
  formatterFor(format).format(inUtc(value));

export const formatDate = formatAs('date');
export const formatDateShort = formatAs('dayAndMonth');
export const formatMonthYear = formatAs('monthAndYear');
export const formatMonth = formatAs('month');
export const formatWeekdayDay = formatAs('weekdayAndDay');
/** "Thu, Mar 12". */
export const formatWeekdayDate = formatAs('weekdayAndDate');
/** "Thu, Mar 12, 2026". */
export const formatDateWithWeekday = formatAs('dateWithWeekday');
export const getDayOfWeek = formatAs('weekday');
/** "Thursday, March 12". */
export const formatLongDay = formatAs('longDay');
/** As a form shows a date: 5.1.2025. */
export const formatDateDigits = formatAs('digits');
/** For the axis of a chart: "31/12". */
export const formatDayMonthDigits = formatAs('dayAndMonthDigits');
/** "12 March 2026". */
export const formatLongDate = formatAs('longDate');
/** Two days of one month: "Jan 12–14", "12.–14. Jan." */
export function formatDayRange(first: DateValue, last: DateValue): string {
  return formatterFor('dayAndMonth')
    .formatToParts(inUtc(first))
    .map(({ type, value }, index, parts) => {
      if (type !== 'day') return value;
      // Some languages put a dot after each day.
      const dot = parts[index + 1]?.value.startsWith('.') ? '.' : '';
      return `${value}${dot}–${parseDate(last).getDate()}`;
    })
    .join('');
}

/** The time of day of a date; records keep it as a text, which `formatTimeOfDay` shows. */
export const formatClock = formatAs('clock');

/** `formatClock` in pieces; no day period ("PM") where the clock has 24 hours. */
export function clockParts(value: DateValue) {
  const parts = formatterFor('clock').formatToParts(inUtc(value));
  const part = (type: Intl.DateTimeFormatPartTypes) =>
    parts.find((each) => each.type === type)?.value ?? '';
  return { hour: part('hour'), minute: part('minute'), dayPeriod: part('dayPeriod') };
}

/** "07:05:00" as the clock of the device shows it; what can't be read stays. */
export function formatTimeOfDay(time: string | null | undefined): string {
  const [, hour, minute] = /^(\d\d):(\d\d)/.exec(time ?? '') ?? [];
  return hour ? formatClock(new Date(2000, 0, 1, Number(hour), Number(minute))) : (time ?? '');
}

/** "07:05" of "07:05:00", as fields hold it. */
export function formatTime(time: string | null | undefined): string {
  return time?.slice(0, 5) ?? '';
}

export function formatDateTime(value: DateValue, time?: string | null): string {
  return time ? `${formatDate(value)} ${formatTime(time)}` : formatDate(value);
}

/** Both days as `getWeekBoundaries` gives them. */
export function formatWeekRange(startDate: string, endDate: string): string {
  return `${formatDateShort(startDate)} - ${formatDateShort(endDate)}`;
}

/** Negative for days to come. */
function calendarDaysAgo(value: DateValue, now: Date): number {
  return daysBetween(parseDate(value, now), now);
}

export function isToday(value: DateValue, now: Date = new Date()): boolean {
  return calendarDaysAgo(value, now) === 0;
}

export function isPast(value: DateValue, now: Date = new Date()): boolean {
  return calendarDaysAgo(value, now) > 0;
}

export function isFuture(value: DateValue, now: Date = new Date()): boolean {
  return calendarDaysAgo(value, now) < 0;
}

/** By calendar days: "Yesterday" is the day before this one, even an hour ago. */
export function formatRelativeDate(value: DateValue, now: Date = new Date()): string {
  const days = calendarDaysAgo(value, now);
  if (days === 0) return i18n.t('dates.today');
  if (days === 1) return i18n.t('dates.yesterday');
  if (days === -1) return i18n.t('dates.tomorrow');
  if (days > 0 && days <= 7) return i18n.t('dates.daysAgo', { count: days });
  if (days < 0 && days >= -7) return i18n.t('dates.inDays', { count: -days });
  return formatDate(value);
}

/** By time gone: "Yesterday" is 24 to 47 hours ago. */
export function formatRelativeTime(value: DateValue, now: Date = new Date()): string {
  const minutes = Math.floor((now.getTime() - parseDate(value, now).getTime()) / 60_000);
  const hours = Math.floor(minutes / 60);
  const days = Math.floor(hours / 24);
  if (minutes < 1) return i18n.t('dates.justNow');
  if (hours < 1) return i18n.t('dates.minutesAgo', { count: minutes });
  if (days < 1) return i18n.t('dates.hoursAgo', { count: hours });
  if (days === 1) return i18n.t('dates.yesterday');
  if (days < 7) return i18n.t('dates.daysAgo', { count: days });
  return formatDate(value);
}
