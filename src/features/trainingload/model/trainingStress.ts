import type { ActivityType, DiaryActivity } from '@/features/diary/model/diaryActivity';
import { readNumber } from '@/features/diary/model/sumNumbers';
import { rounded } from '@/shared/rounded';
import { isZone, type Zone } from './heartRateZones';

// What a training costs: an hour at the threshold heart rate scores 100.

/** The share of an activity's stress that counts as training load. */
export const TYPE_LOAD_WEIGHTS: Record<ActivityType, number> = {
  running: 1,
  skiing: 1,
  roller_skiing: 1,
  cycling: 1,
  swimming: 1,
  walking: 0.7,
  scooter: 0.8,
  strength: 0.8,
  other: 0.8,
  shooting: 0.6,
  rest: 0,
};
const DRY_FIRE_WEIGHT = 0.3;

/** How hard an hour is, as a share of the threshold. */
export const ZONE_INTENSITY_FACTORS: Record<Zone, number> = {
  1: 0.55,
  2: 0.7,
  3: 0.83,
  4: 0.95,
  5: 1.1,
};
/** From RPE 1 to 10. */
export const RPE_INTENSITY_FACTORS = [
  0.4, 0.49, 0.58, 0.66, 0.74, 0.82, 0.89, 0.95, 1.02, 1.1,
] as const;
const HR_IF_MIN = 0.3;
const HR_IF_MAX = 1.15;
const DEFAULT_RPE = 5;

const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));

export interface TssBreakdown {
  /** Not rounded. */
  tss: number;
  /** What the score rests on. */
  tier: 'zone_splits' | 'heart_rate' | 'rpe';
}

/** Missing fields count as not entered. */
export type ScoredActivity = Partial<
  Pick<
    DiaryActivity,
    | 'activity_type'
    | 'is_dry_firing'
    | 'zone_splits'
    | 'duration_minutes'
    | 'heart_rate_avg'
    | 'intensity'
  >
>;

/** Some servers send flags as numbers or texts. */
export function isDryFiring({ is_dry_firing }: Pick<ScoredActivity, 'is_dry_firing'>): boolean {
  return String(is_dry_firing) === 'true' || readNumber(is_dry_firing) === 1;
}

function weightOf(activity: ScoredActivity): number {
  const type = activity.activity_type || 'other';
  if (type === 'shooting' && isDryFiring(activity)) return DRY_FIRE_WEIGHT;
  return TYPE_LOAD_WEIGHTS[type] ?? TYPE_LOAD_WEIGHTS.other;
}

const stress = (minutes: number, intensityFactor: number) =>
  (minutes / 60) * intensityFactor ** 2 * 100;

/** By the best that is known: time in zones, else the mean heart rate, else how hard it felt. */
export function activityTssBreakdown(
  activity: ScoredActivity,
  thresholdHr: number | null,
): TssBreakdown {
  const weight = weightOf(activity);
  if (weight <= 0) return { tss: 0, tier: 'rpe' };
  let inZones = 0;
  for (const { zone, duration_minutes } of activity.zone_splits ?? []) {
    const [number, minutes] = [readNumber(zone), readNumber(duration_minutes)];
    if (isZone(number) && minutes > 0) inZones += stress(minutes, ZONE_INTENSITY_FACTORS[number]);
  }
  if (inZones > 0) return { tss: inZones * weight, tier: 'zone_splits' };

  const minutes = readNumber(activity.duration_minutes);
  if (minutes <= 0) return { tss: 0, tier: 'rpe' };
  const heartRate = readNumber(activity.heart_rate_avg);
  if (heartRate > 0 && thresholdHr && thresholdHr > 0) {
    const factor = clamp(heartRate / thresholdHr, HR_IF_MIN, HR_IF_MAX);
    return { tss: stress(minutes, factor) * weight, tier: 'heart_rate' };
  }
  const rpe = clamp(rounded(readNumber(activity.intensity) || DEFAULT_RPE), 1, 10);
  return { tss: stress(minutes, RPE_INTENSITY_FACTORS[rpe - 1]!) * weight, tier: 'rpe' };
}

export function calculateActivityTss(activity: ScoredActivity, thresholdHr: number | null): number {
  return activityTssBreakdown(activity, thresholdHr).tss;
}
