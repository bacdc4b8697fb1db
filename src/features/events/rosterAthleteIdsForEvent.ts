import { rowsBy } from '@/data/rows';
import type { Event } from './model/event';
import type { EventAthlete } from './model/eventAthlete';

/** Who is entered, then through whom the user sees the event; each once. */
export function rosterAthleteIdsForEvent(
  event: Pick<Event, 'id' | 'derived_athlete_ids'>,
  eventAthletes: readonly EventAthlete[],
): string[] {
  const entered = rowsBy(eventAthletes, 'event_id', event.id).map((entry) => entry.athlete_id);
  return [...new Set([...entered, ...(event.derived_athlete_ids ?? [])])];
}
