import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { daysBetween, parseDate } from '@/shared/days';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import {
  calculatePredictions,
  calculateStatistics,
  comingOvulation,
  coveringCycle,
  knownCyclePhase,
  newestFirst,
  openCycle,
  readingsIn,
} from '../model/cycleAnalysis';

export type CycleOverview = ReturnType<typeof useCycleOverview>;

/** What is known of an athlete's cycle today. */
export function useCycleOverview(athleteId: string) {
  const cycles = useSeenState((state) => rowsBy(state.femaleCycles, 'athlete_id', athleteId));
  const readings = useSeenState((state) =>
    rowsBy(state.femaleCycleBbtReadings, 'athlete_id', athleteId),
  );
  const today = useToday();
  return useMemo(() => {
    const now = parseDate(today);
    const latest = openCycle(cycles);
    // Logged where it was tomorrow already, or while the clock was wrong: until then the one before goes on.
    const isAhead = latest !== undefined && latest.start_date > today;
    const open = (isAhead && coveringCycle(cycles, today)) || latest;
    const statistics = calculateStatistics(cycles);
    const predictions = calculatePredictions(open, statistics, now);
    const { average_cycle_length: length, average_period_length: period } = statistics;
    const day = predictions.current_cycle_day;
    return {
      cycles: newestFirst(cycles),
      open,
      /** Of that cycle, oldest first. */
      readings: open ? readingsIn(open, cycles, readings) : [],
      hasReadings: readings.length > 0,
      statistics,
      predictions,
      /** Days since the next period was to begin. */
      daysLate: Math.max(0, daysBetween(predictions.next_period_date ?? today, today)),
      nextOvulation: comingOvulation(predictions, now),
      current: day === null ? null : { day, phase: knownCyclePhase(day, length, period) },
    };
  }, [cycles, readings, today]);
}
