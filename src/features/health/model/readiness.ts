import type { FitnessMetric } from '@/features/health/model/fitnessMetric';
import { parseDate } from '@/shared/days';
import { countHRVDataDays, endOfDay } from './metricWindows';
import { type ReadinessDay, readinessHistory, recentRecords } from './readinessHistory';
import { buildRecoveryInput, type HealthRecords, type RecoveryInput } from './recoveryInput';
import { calculateRecoveryScore, type RecoveryScore } from './recoveryScore';

export const READINESS_DAYS = 30;
/** The values that a score rests on. */
export const READINESS_METRICS = ['hrv', 'resting_hr'] as const;

export interface Readiness {
  score: RecoveryScore;
  input: RecoveryInput;
  /** Oldest first; the last one is today. */
  history: ReadinessDay[];
}

/** How ready somebody is on a day, and was on the days before. */
export function readinessOn(
  today: string,
  records: HealthRecords,
  tsbByDay: ReadonlyMap<string, number>,
): Readiness {
  const day = parseDate(today);
  const ofType = ({ metric_type }: FitnessMetric) =>
    READINESS_METRICS.some((type) => type === metric_type);
  const metrics = records.metrics.filter(ofType);
  const recent = recentRecords({ ...records, metrics }, READINESS_DAYS, day);
  const input = {
    ...buildRecoveryInput(recent, tsbByDay.get(today) ?? null, day),
    hrvDataDays: countHRVDataDays(recent.metrics, READINESS_DAYS, endOfDay(day)),
  };
  return {
    score: calculateRecoveryScore(input),
    input,
    history: readinessHistory(recent, tsbByDay, READINESS_DAYS, day),
  };
}
