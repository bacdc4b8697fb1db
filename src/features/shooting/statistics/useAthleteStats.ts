import { useMemo } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { logger } from '@/app/shared/logger';
import { rowsBy } from '@/data/rows';
import { useAsyncComputation } from '@/ui/hooks/useAsyncComputation';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { filterLiveSessions } from '../model/liveSessions';
import { type AthleteStats, athleteStats, type StatsFilter } from '../model/stats/athleteStats';
import { generatePerformanceReportAsync } from '../model/stats/performanceReport';
import { type ShootingInsight, sortInsightsBySeverity } from '../model/stats/shootingInsight';

/** What an athlete's shootings say under a filter. */
export function useAthleteStats(athleteId: string, filter: StatsFilter): AthleteStats {
  const today = useToday();
  const sessions = useSeenState((state) => rowsBy(state.shootingSessions, 'athlete_id', athleteId));
  // The same again while only others shoot.
  const shotLists = useSeenState(
    useShallow((state) => sessions.map(({ id }) => rowsBy(state.shots, 'shooting_session_id', id))),
  );
  const all = useMemo(() => {
    const shotsOf = new Map(sessions.map(({ id }, index) => [id, shotLists[index] ?? []]));
    return filterLiveSessions(sessions)
      .sort(({ session_date: one }, { session_date: other }) => one.localeCompare(other))
      .map((session) => ({
        session,
        shots: shotsOf.get(session.id)!.filter(({ deleted_at }) => !deleted_at),
      }));
  }, [sessions, shotLists]);
  return useMemo(() => athleteStats(all, filter, today), [all, filter, today]);
}

const MIN_SESSIONS = 2;
const MIN_SHOTS = 10;
const MAX_SHOWN = 5;

/** The gravest findings. Those of the filter before stay until the new ones are there. */
export function usePerformanceInsights({ sessions, shots }: AthleteStats): ShootingInsight[] {
  const find = async () => {
    if (sessions.length < MIN_SESSIONS || shots.length < MIN_SHOTS) return [];
    try {
      const { insights } = await generatePerformanceReportAsync(sessions, shots);
      return sortInsightsBySeverity(insights).slice(0, MAX_SHOWN);
    } catch (error) {
      logger.error('[AthleteStatsScreen] Insights generation failed:', error);
      return [];
    }
  };
  // The report itself waits for its turn.
  const options = { waitForInteractions: false };
  return useAsyncComputation(find, [sessions, shots], shots.length, options).result ?? [];
}
