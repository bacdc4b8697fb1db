import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import {
  calculateStatistics,
  getCycleDay,
  knownCyclePhase,
  newestFirst,
} from '@/features/health/model/cycleAnalysis';
import type { DailySleep } from '@/features/health/model/dailySleep';
import type { CyclePhase, CycleStatistics, FemaleCycle } from '@/features/health/model/femaleCycle';
import type { FitnessMetric } from '@/features/health/model/fitnessMetric';
import { toDateString } from '@/shared/days';
import {
  calculateHRVBaseline,
  calculateHRVCV,
  calculateHRVRollingAverage,
  calculateRestingHRBaseline,
  calculateRestingHRRollingAverage,
  endOfDay,
  isFirstMean,
} from './metricWindows';
import {
  calculateAverageSleepHours,
  getRecentSleep,
  recentNights,
  resolveSleepReadings,
  type SleepReading,
} from './sleepReadings';
import { buildWellnessReading, type WellnessReading } from './wellnessReading';

/** What is known of one athlete. */
export interface HealthRecords {
  metrics: readonly FitnessMetric[];
  sleeps: readonly DailySleep[];
  /** Of women only. */
  cycles?: readonly FemaleCycle[];
  entries?: readonly DiaryEntry[];
}

/** What a readiness score rests on; null for what isn't known. */
export interface RecoveryInput {
  /** Milliseconds: of three days, and of thirty. */
  currentHRV: number | null;
  baselineHRV: number | null;
  /** Percent. */
  hrvCV: number | null;
  /** Beats per minute: of three days, and of a week. */
  currentRestingHR: number | null;
  baselineRestingHR: number | null;
  lastSleep: SleepReading | null;
  averageSleepHours: number | null;
  wellness: WellnessReading;
  cyclePhase: CyclePhase | null;
  cycleDay: number | null;
  cycleStatistics: CycleStatistics | null;
  /** The form. */
  tsb: number | null;
  /** Nothing came before these: they are neither usual nor unusual. */
  isFirstHRV?: boolean;
  isFirstRestingHR?: boolean;
  isFirstNight?: boolean;
  /** From `countHRVDataDays`, where the calibration is shown. */
  hrvDataDays?: number;
}

/** As of today, or of a day in the past. */
export function buildRecoveryInput(
  { metrics, sleeps, cycles = [], entries = [] }: HealthRecords,
  tsb: number | null = null,
  referenceDate?: Date,
): RecoveryInput {
  const end = endOfDay(referenceDate ?? new Date());
  const readings = resolveSleepReadings(sleeps, entries);
  return {
    currentHRV: calculateHRVRollingAverage(metrics, 3, end),
    baselineHRV: calculateHRVBaseline(metrics, 30, end),
    hrvCV: calculateHRVCV(metrics, 7, end),
    currentRestingHR: calculateRestingHRRollingAverage(metrics, 3, end),
    baselineRestingHR: calculateRestingHRBaseline(metrics, 7, end),
    lastSleep: getRecentSleep(readings, end),
    averageSleepHours: calculateAverageSleepHours(readings, 7, end),
    isFirstHRV: isFirstMean(metrics, 'hrv', 30, end),
    isFirstRestingHR: isFirstMean(metrics, 'resting_hr', 7, end),
    isFirstNight: recentNights(readings, 7, end).length === 1,
    wellness: buildWellnessReading(entries, toDateString(end)),
    ...cycleOn(cycles, referenceDate),
    tsb,
  };
}

function cycleOn(cycles: readonly FemaleCycle[], referenceDate: Date | undefined) {
  const sorted = newestFirst(cycles);
  const cycle = referenceDate
    ? sorted.find(({ start_date }) => start_date <= toDateString(referenceDate))
    : (sorted.find(({ end_date }) => !end_date) ?? sorted[0]);
  if (!cycle) return { cyclePhase: null, cycleDay: null, cycleStatistics: null };
  const cycleDay = getCycleDay(cycle, referenceDate);
  const cycleStatistics = calculateStatistics(cycles);
  const length = cycle.cycle_length ?? cycleStatistics.average_cycle_length;
  const period = cycle.period_length ?? cycleStatistics.average_period_length;
  return { cyclePhase: knownCyclePhase(cycleDay, length, period), cycleDay, cycleStatistics };
}
