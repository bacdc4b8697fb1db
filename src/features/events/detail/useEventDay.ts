import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import type { AthleteSortOrder } from '@/features/athletes/model/rosterOrder';
import { useSeenState } from '@/ui/hooks/useSeenState';
import type { Event } from '../model/event';
import { sharedBibs } from '../sharedBib';
import { eventRoster, resultRows } from './eventRoster';
import { eventFigures } from './shootingFigures';

export const useSeenEvent = (eventId: string): Event | undefined =>
  useSeenState((state) => rowsBy(state.events, 'id', eventId)[0]);

/** Who takes part in an event, and what they have done there. */
export function useEventDay(event: Event, order: AthleteSortOrder) {
  const athletes = useSeenState((state) => state.athletes);
  const eventAthletes = useSeenState((state) => state.eventAthletes);
  const sessions = useSeenState((state) => state.shootingSessions);
  const shots = useSeenState((state) => state.shots);
  const roster = useMemo(
    () => eventRoster(event, { athletes, eventAthletes }, order),
    [event, athletes, eventAthletes, order],
  );
  const results = useMemo(() => resultRows(roster), [roster]);
  const figures = useMemo(
    () => eventFigures(sessions, shots, event.id),
    [sessions, shots, event.id],
  );
  const bibSharers = useMemo(
    () => sharedBibs(rowsBy(eventAthletes, 'event_id', event.id), athletes),
    [event, athletes, eventAthletes],
  );
  return { roster, results, figures, bibSharers };
}
