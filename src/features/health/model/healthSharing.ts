import type { MetricType } from './fitnessMetric';

export const HEALTH_SHARING_KEYS = [
  'share_sleep',
  'share_recovery',
  'share_hrv',
  'share_resting_hr',
  'share_weight',
  'share_vo2max',
  'share_training_load',
] as const;

export type HealthSharingKey = (typeof HEALTH_SHARING_KEYS)[number];

/** What the coaches of an athlete may see. */
export type HealthSharingFlags = Record<HealthSharingKey, boolean>;

/** The nights, or the values of one type. */
export type HealthKind = 'sleep' | MetricType;

/** What a switch opens. The others are about what the server works out; no switch opens the rest. */
const SHARED_KINDS: Record<HealthSharingKey, readonly HealthKind[]> = {
  share_sleep: ['sleep'],
  share_hrv: ['hrv'],
  share_resting_hr: ['resting_hr'],
  share_weight: ['weight'],
  share_vo2max: ['vo2max'],
  share_recovery: [],
  share_training_load: [],
};

/** All seven flags, whatever is stored; only a stored `true` shares anything. */
export function normalizeHealthSharingSettings(value: unknown): HealthSharingFlags {
  const stored = Object(value) as Record<string, unknown>;
  // The name that older athletes have.
  const withOldName =
    'share_hrv' in stored ? stored : { ...stored, share_hrv: stored.share_hrv_details };
  return Object.fromEntries(
    HEALTH_SHARING_KEYS.map((key) => [key, withOldName[key] === true]),
  ) as HealthSharingFlags;
}

export const buildAllHealthSharing = (isShared: boolean) =>
  Object.fromEntries(HEALTH_SHARING_KEYS.map((key) => [key, isShared])) as HealthSharingFlags;

/** So many switches are on. */
export function countSharedHealthMetrics(value: unknown): number {
  const flags = normalizeHealthSharingSettings(value);
  return HEALTH_SHARING_KEYS.filter((key) => flags[key]).length;
}

export const isAnyHealthSharingEnabled = (value: unknown) => countSharedHealthMetrics(value) > 0;

/** Whether the switches open nights, or values of a type. */
export const sharesKind = (flags: HealthSharingFlags, kind: HealthKind): boolean =>
  HEALTH_SHARING_KEYS.some((key) => flags[key] && SHARED_KINDS[key].includes(kind));

/**
 * A shared readiness must not tell of a cycle that isn't shared: then the cycle counts for nobody, so that all read one
 * score.
 */
export const countsCycle = (
  healthSharing: unknown,
  cycleSettings: { share_phases_with_coach?: boolean } | undefined,
): boolean =>
  !normalizeHealthSharingSettings(healthSharing).share_recovery ||
  cycleSettings?.share_phases_with_coach === true;
