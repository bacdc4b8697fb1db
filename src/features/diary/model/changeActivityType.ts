import { getActivityFieldsForType } from './activityFields';
import type { ActivityType, DiaryActivity } from './diaryActivity';

/** Fields that the form shows for some types alone. */
export type TypeFields = Omit<
  Partial<DiaryActivity>,
  'id' | 'diary_entry_id' | 'activity_type' | 'sort_order'
>;

/** What the form doesn't offer for the type, and nobody would know of. */
function hiddenFields(type: ActivityType): (keyof TypeFields)[] {
  const { showDistance, showDuration, showHeartRate, showCalories } =
    getActivityFieldsForType(type);
  const isShooting = type === 'shooting';
  return [
    ...(showDistance ? [] : (['distance_km', 'elevation_gain_m', 'km_segments', 'laps'] as const)),
    ...(showDuration ? [] : (['duration_minutes'] as const)),
    ...(showHeartRate ? [] : (['heart_rate_avg', 'heart_rate_max'] as const)),
    ...(showCalories ? [] : (['calories'] as const)),
    ...(isShooting ? (['intensity'] as const) : []),
    ...(isShooting || type === 'rest' ? (['zone_splits', 'zone_split_mode'] as const) : []),
    ...(isShooting ? [] : (['is_dry_firing', 'shots_count', 'shooting_session_ids'] as const)),
    ...(type === 'other' ? [] : (['custom_activity_name'] as const)),
  ];
}

/**
 * The activity as one of another type, and what that one has no place for: with it a slip of the finger
 * is taken back.
 */
export function changeActivityType(
  activity: DiaryActivity,
  type: ActivityType,
  laidAside: TypeFields = {},
): { activity: DiaryActivity; laidAside: TypeFields } {
  const whole = { ...activity, ...laidAside, activity_type: type };
  const hidden = hiddenFields(type).filter((field) => whole[field] != null);
  return {
    activity: { ...whole, ...Object.fromEntries(hidden.map((field) => [field, null])) },
    laidAside: Object.fromEntries(hidden.map((field) => [field, whole[field]])),
  };
}
