import { rowsBy } from '@/data/rows';
import { useAsyncComputation } from '@/ui/hooks/useAsyncComputation';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { type SleepImpact, sleepImpact } from '../model/sleepImpact';
import { useVisibleHealth } from '../visible/useVisibleHealth';

/** What short nights cost the athlete at the range: years of shots, so the page doesn't wait for it. */
export function useSleepImpact(athleteId: string): SleepImpact | null {
  const { nights, hasFullAccess, flags } = useVisibleHealth(athleteId);
  const id = hasFullAccess && flags.share_recovery ? athleteId : null;
  const entries = useSeenState((state) => rowsBy(state.diaryEntries, 'athlete_id', id));
  const sessions = useSeenState((state) => rowsBy(state.shootingSessions, 'athlete_id', id));
  const activities = useSeenState((state) => state.diaryActivities);
  const shots = useSeenState((state) => state.shots);
  const { result } = useAsyncComputation(
    () =>
      sleepImpact(
        nights,
        entries,
        entries.flatMap((entry) => rowsBy(activities, 'diary_entry_id', entry.id)),
        sessions,
        sessions.flatMap((session) => rowsBy(shots, 'shooting_session_id', session.id)),
      ),
    [nights, entries, activities, sessions, shots],
    shots.length,
  );
  return result;
}
