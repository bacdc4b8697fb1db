import { formatDate, formatDateShort, formatDayRange } from '@/shared/dateFormat';
import type { Event } from './event';

type Day = string | null | undefined;
type EventDays = Pick<Event, 'event_date' | 'end_date'>;

export function isMultiDayEvent(eventDate: string, endDate: Day): endDate is string {
  return Boolean(endDate && endDate > eventDate);
}

export function lastDayOf({ event_date, end_date }: EventDays): string {
  return isMultiDayEvent(event_date, end_date) ? end_date : event_date;
}

/** A camp that still runs isn't. */
export const isPastEvent = (event: EventDays, today: string) => lastDayOf(event) < today;

/** "Jan 12", "Jan 12–14", "Jan 30 – Feb 2". */
export function formatEventDateRange(eventDate: string, endDate?: Day): string {
  if (!isMultiDayEvent(eventDate, endDate)) return formatDateShort(eventDate);
  const isOneMonth = eventDate.slice(0, 7) === endDate.slice(0, 7);
  return isOneMonth
    ? formatDayRange(eventDate, endDate)
    : `${formatDateShort(eventDate)} – ${formatDateShort(endDate)}`;
}

/** "Jan 12, 2025", "Jan 12, 2025 – Jan 14, 2025". */
export function formatEventDateRangeWithYear(eventDate: string, endDate?: Day): string {
  return isMultiDayEvent(eventDate, endDate)
    ? `${formatDate(eventDate)} – ${formatDate(endDate)}`
    : formatDate(eventDate);
}
