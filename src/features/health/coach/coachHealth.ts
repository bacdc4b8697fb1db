import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { sumNumbers } from '@/features/diary/model/sumNumbers';
import { addDays, parseDate, toDateString } from '@/shared/days';
import { meanOf } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import type { DailySleep } from '../model/dailySleep';
import type { FitnessMetric, MetricType } from '../model/fitnessMetric';
import type { RecoveryScore } from '../model/recoveryScore';
import { resolveSleepReadings, type SleepReading } from '../model/sleepReadings';

export type ValueTrend = 'improving' | 'stable' | 'declining';

/** What a coach reads of an athlete's last days; null for what isn't known. */
export interface CoachHealthSummary {
  recoveryScore: RecoveryScore | null;
  /** As the diary tells it where no night was stored. */
  recentSleep: SleepReading | null;
  /** Milliseconds. */
  currentHRV: number | null;
  hrvTrend: ValueTrend | null;
  /** Beats per minute. */
  currentRestingHR: number | null;
  restingHRTrend: ValueTrend | null;
  /** Kilograms. */
  currentWeight: number | null;
  currentVO2Max: number | null;
  weeklyTrainingHours: number | null;
}

const WEEK_DAYS = 7;
/** Percent off the week's mean. */
const NOTABLE_CHANGE = 5;

/** From what the coach may see, nights and values the newest first. */
export function buildCoachHealth(
  health: { nights: readonly DailySleep[]; metrics: readonly FitnessMetric[] },
  diary: readonly DiaryEntry[],
  recoveryScore: RecoveryScore | null,
  today: string,
): CoachHealthSummary {
  const valuesOf = (type: MetricType) =>
    health.metrics.filter(({ metric_type }) => metric_type === type);
  const latest = (type: MetricType) => valuesOf(type)[0]?.value || null;
  const weekAgo = toDateString(addDays(parseDate(today), -WEEK_DAYS));
  const minutes = diary
    .filter(({ entry_date }) => entry_date > weekAgo)
    .flatMap(({ activities = [] }) => activities.map(({ duration_minutes }) => duration_minutes));
  const restingHRTrend = trendOf(valuesOf('resting_hr'), weekAgo);
  return {
    recoveryScore,
    recentSleep: resolveSleepReadings(health.nights, diary).at(-1) ?? null,
    currentHRV: latest('hrv'),
    hrvTrend: trendOf(valuesOf('hrv'), weekAgo),
    currentRestingHR: latest('resting_hr'),
    // A pulse that falls is the better one.
    restingHRTrend: restingHRTrend && opposite[restingHRTrend],
    currentWeight: latest('weight'),
    currentVO2Max: latest('vo2max'),
    weeklyTrainingHours: sumNumbers(minutes) / 60 || null,
  };
}

const opposite = { improving: 'declining', stable: 'stable', declining: 'improving' } as const;

/** Whether the newest value lies above the mean of its last days; null for a first one. */
function trendOf(values: readonly FitnessMetric[], weekAgo: string): ValueTrend | null {
  const recent = values.filter(({ measured_at }) => toDateString(measured_at) > weekAgo);
  const baseline = meanOf(recent.map(({ value }) => value));
  if (!baseline || recent.length < 2) return null;
  const change = rounded(((values[0]!.value - baseline) / baseline) * 100, 1000);
  if (change > NOTABLE_CHANGE) return 'improving';
  return change < -NOTABLE_CHANGE ? 'declining' : 'stable';
}
