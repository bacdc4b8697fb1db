import { rowsBy } from '@/data/rows';
import type { Event } from './model/event';
import type { EventAthlete } from './model/eventAthlete';

/** The events that an athlete is entered in, or through whom the user sees them; newest first. */
export function eventsForAthlete(
  events: readonly Event[],
  eventAthletes: readonly EventAthlete[],
  athleteId: string,
): Event[] {
  const entered = new Set(
    rowsBy(eventAthletes, 'athlete_id', athleteId).map((entry) => entry.event_id),
  );
  return events
    .filter((event) => entered.has(event.id) || event.derived_athlete_ids?.includes(athleteId))
    .sort((one, other) => other.event_date.localeCompare(one.event_date));
}
