import type { Event } from './event';
import { isPastEvent } from './eventDates';

/** The events that begin in a month; one that is half over has two groups. */
export interface EventMonthGroup {
  /** "YYYY-MM" */
  month: string;
  isPast: boolean;
  isFirstPast: boolean;
  data: Event[];
}

/** What is to come, the next first; then what is over, the latest first. */
export function groupEventsForCalendar(events: readonly Event[], today: string): EventMonthGroup[] {
  const byDay = (one: Event, other: Event) => one.event_date.localeCompare(other.event_date);
  const past = events.filter((event) => isPastEvent(event, today));
  const upcoming = events.filter((event) => !isPastEvent(event, today));
  const [firstPast, ...earlier] = byMonth(
    past.sort((one, other) => byDay(other, one)),
    true,
  );
  return [
    ...byMonth(upcoming.sort(byDay), false),
    ...(firstPast ? [{ ...firstPast, isFirstPast: true }, ...earlier] : []),
  ];
}

function byMonth(events: readonly Event[], isPast: boolean): EventMonthGroup[] {
  const groups: EventMonthGroup[] = [];
  for (const event of events) {
    const month = event.event_date.slice(0, 7);
    const group = groups.at(-1);
    if (group?.month === month) group.data.push(event);
    else groups.push({ month, isPast, isFirstPast: false, data: [event] });
  }
  return groups;
}
