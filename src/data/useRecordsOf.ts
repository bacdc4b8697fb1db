import { useEffect } from 'react';
import { hurryAthlete } from './loadStoredData';
import { useStore } from './store/useStore';

/**
 * Whether the athlete's records are there, without an athlete everybody's. After a start those of whom a
 * screen shows come first.
 */
export function useRecordsOf(athleteId?: string): boolean {
  const areThere = useStore(
    (state) =>
      state.areRecordsLoaded || (athleteId !== undefined && state.loadedAthletes.has(athleteId)),
  );
  useEffect(() => {
    if (!areThere && athleteId !== undefined) hurryAthlete(athleteId);
  }, [areThere, athleteId]);
  return areThere;
}
