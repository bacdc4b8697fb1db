import { addDays, daysBetween, parseDate, toDateString } from '@/shared/days';
import type { Event } from './event';
import { lastDayOf } from './eventDates';

/** No event lasts longer; a mistyped year would mark thousands of days. */
const MOST_DAYS = 366;

/** The events of each day, a camp on all of its days. */
export function eventsByDay(events: readonly Event[]): ReadonlyMap<string, Event[]> {
  const days = new Map<string, Event[]>();
  for (const event of events) {
    const length = Math.min(daysBetween(event.event_date, lastDayOf(event)), MOST_DAYS);
    for (let index = 0; index <= length; index += 1) {
      const day = toDateString(addDays(parseDate(event.event_date), index));
      const others = days.get(day);
      if (others) others.push(event);
      else days.set(day, [event]);
    }
  }
  return days;
}
