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
