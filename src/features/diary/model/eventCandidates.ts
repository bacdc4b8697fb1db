import type { Event } from '@/features/events/model/event';
import { daysBetween } from '@/shared/days';

const MAX_OFFERED = 20;

/**
 * The events that an entry of the day can be linked to, the nearest first: those it is linked to, and
 * others of the day or with the athlete in them while there is room.
 */
export function eventCandidates(
  events: readonly Event[],
  linkedIds: readonly string[],
  enteredIds: ReadonlySet<string>,
  day: string,
): Event[] {
  const isOnDay = ({ event_date, end_date }: Event) =>
    event_date <= day && day <= (end_date || event_date);
  const distance = ({ event_date }: Event) => Math.abs(daysBetween(event_date, day));
  const isLinked = ({ id }: Event) => linkedIds.includes(id);
  let room = MAX_OFFERED - events.filter(isLinked).length;
  return events
    .filter((event) => isLinked(event) || enteredIds.has(event.id) || isOnDay(event))
    .sort((a, b) => distance(a) - distance(b))
    .filter((event) => isLinked(event) || room-- > 0);
}
