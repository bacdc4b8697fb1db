import { useMemo } from 'react';
import { useToday } from '@/ui/hooks/useToday';
import type { Shooting } from '../../model/stats/athleteStats';
import { computePeriodStats } from '../../model/stats/computePeriodStats';
import {
  getStatsDateRange,
  isInPreviousStatsWindow,
  isInStatsWindow,
  type StatsPeriod,
} from '../../model/stats/statsPeriod';

/** The figures of a period and of the one before it; the sessions begin with the oldest. */
export function useComparedPeriods(sessions: readonly Shooting[], period: StatsPeriod) {
  const today = useToday();
  return useMemo(() => {
    const range = getStatsDateRange(period, sessions[0]?.session.session_date, today);
    const statsOf = (isIn: typeof isInStatsWindow) =>
      computePeriodStats(
        sessions.filter(({ session }) => isIn(session.session_date, range)),
        period === '1month' ? 'week' : 'month',
      );
    return { current: statsOf(isInStatsWindow), previous: statsOf(isInPreviousStatsWindow) };
  }, [sessions, period, today]);
}
