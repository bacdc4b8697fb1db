import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import type { Athlete } from '@/features/athletes/model/athlete';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { bibsOf } from '../model/eventAthlete';

/** Who can stand on an event's boards: whoever is entered and known on this device, with their bibs. */
export function useBoardAthletes(eventId: string) {
  const athletes = useSeenState((state) => state.athletes);
  const entries = useSeenState((state) => rowsBy(state.eventAthletes, 'event_id', eventId));
  return useMemo(() => {
    const entered = new Set(entries.map((entry) => entry.athlete_id));
    const known: Athlete[] = athletes.filter(({ id }) => entered.has(id));
    return { athletes: known, bibs: bibsOf(entries) };
  }, [athletes, entries]);
}
