import { getCycleDay, getCyclePhase } from '@/features/health/model/cycleAnalysis';
import type {
  BbtReading,
  CyclePhase,
  CycleStatistics,
  FemaleCycle,
} from '@/features/health/model/femaleCycle';
import { dayAfter } from '@/shared/days';

export interface BbtDay {
  date: string;
  /** From 1. */
  cycleDay: number;
  /** Null on a day without a reading. */
  temperature: number | null;
  phase: CyclePhase;
}

/** A cycle that went on for longer has most likely ended without a word. */
const DAYS_OVERDUE = 7;

/** What the chart of a cycle draws: its days up to today. */
export function bbtDays(
  cycle: FemaleCycle,
  readings: readonly BbtReading[],
  statistics: CycleStatistics,
  today = new Date(),
): BbtDay[] {
  if (readings.length === 0) return [];
  const length = cycle.cycle_length ?? statistics.average_cycle_length;
  const period = cycle.period_length ?? statistics.average_period_length;
  const last = Math.min(getCycleDay(cycle, today), length + DAYS_OVERDUE);
  const temperatures = new Map(readings.map(({ date, temperature }) => [date, temperature]));
  return Array.from({ length: Math.max(0, last) }, (_, index) => {
    const date = dayAfter(cycle.start_date, index);
    const temperature = temperatures.get(date) ?? null;
    const cycleDay = index + 1;
    return { date, cycleDay, temperature, phase: getCyclePhase(cycleDay, length, period) };
  });
}
