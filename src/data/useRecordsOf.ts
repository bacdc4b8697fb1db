import { useEffect } from 'react';
import { hurryAthlete, type RecordsPart } from './loadStoredData';
import { useStore } from './store/useStore';

/**
 * Whether the athlete's records are there, without an athlete everybody's. After a start those of whom a
 * screen shows come first, and the latest ones before all others.
 */
export function useRecordsOf(athleteId?: string, part: RecordsPart = 'all'): boolean {
  const areThere = useStore(
    (state) =>
      state.areRecordsLoaded ||
      (athleteId !== undefined &&
        (state.loadedAthletes.has(athleteId) ||
          (part === 'recent' && state.recentAthletes.has(athleteId)))),
  );
  useEffect(() => {
    if (!areThere && athleteId !== undefined) hurryAthlete(athleteId, part);
  }, [areThere, athleteId, part]);
  return areThere;
}
