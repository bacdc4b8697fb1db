import { getActivityFieldsForType } from './activityFields';
import type { DiaryActivity } from './diaryActivity';

/** The activity without what doesn't apply to its type; of a rest nothing is left but that. */
export function finishActivity(activity: DiaryActivity): DiaryActivity {
  const { id, diary_entry_id, activity_type: type, sort_order } = activity;
  if (type === 'rest') {
    return {
      id,
      diary_entry_id,
      activity_type: type,
      custom_activity_name: null,
      intensity: null,
      distance_km: null,
      duration_minutes: null,
      heart_rate_avg: null,
      heart_rate_max: null,
      calories: null,
      notes: null,
      sort_order,
      synced_at: null,
      is_dirty: true,
    };
  }
  const { showDistance, showDuration } = getActivityFieldsForType(type);
  const isShooting = type === 'shooting';
  const isLive = isShooting && !activity.is_dry_firing;
  const sessionIds = activity.shooting_session_ids ?? [];
  return {
    ...activity,
    custom_activity_name: (type === 'other' && activity.custom_activity_name?.trim()) || null,
    distance_km: showDistance ? (activity.distance_km ?? null) : null,
    duration_minutes: showDuration ? (activity.duration_minutes ?? null) : null,
    is_dry_firing: isShooting ? !isLive : null,
    shots_count: isLive ? (activity.shots_count ?? null) : null,
    shooting_session_ids: isLive && sessionIds.length > 0 ? sessionIds : null,
    synced_at: null,
    is_dirty: true,
  };
}
