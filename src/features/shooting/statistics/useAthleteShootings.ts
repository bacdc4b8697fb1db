import { useMemo } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { filterLiveSessions } from '../model/liveSessions';
import type { Shooting } from '../model/stats/athleteStats';

/** All that an athlete has shot, oldest first; the same list again while only others shoot. */
export function useAthleteShootings(athleteId: string): Shooting[] {
  const sessions = useSeenState((state) => rowsBy(state.shootingSessions, 'athlete_id', athleteId));
  const shotLists = useSeenState(
    useShallow((state) => sessions.map(({ id }) => rowsBy(state.shots, 'shooting_session_id', id))),
  );
  return useMemo(() => {
    const shotsOf = new Map(sessions.map(({ id }, index) => [id, shotLists[index] ?? []]));
    return (
      filterLiveSessions(sessions)
        // Another client may send one without a day: it has no place in any figure.
        .filter(({ session_date }) => typeof session_date === 'string')
        .sort((one, other) => one.session_date.localeCompare(other.session_date))
        .map((session) => ({
          session,
          shots: shotsOf.get(session.id)!.filter(({ deleted_at }) => !deleted_at),
        }))
    );
  }, [sessions, shotLists]);
}
