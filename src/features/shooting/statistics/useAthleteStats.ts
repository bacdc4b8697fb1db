import { useMemo } from 'react';
import { logger } from '@/shared/logger';
import { useAsyncComputation } from '@/ui/hooks/useAsyncComputation';
import { useToday } from '@/ui/hooks/useToday';
import { type AthleteStats, athleteStats, type StatsFilter } from '../model/stats/athleteStats';
import { generatePerformanceReportAsync } from '../model/stats/performanceReport';
import { type ShootingInsight, sortInsightsBySeverity } from '../model/stats/shootingInsight';
import { useAthleteShootings } from './useAthleteShootings';

/** What an athlete's shootings say under a filter. */
export function useAthleteStats(athleteId: string, filter: StatsFilter): AthleteStats {
  const today = useToday();
  const all = useAthleteShootings(athleteId);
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
