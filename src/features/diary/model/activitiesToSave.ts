import { getActivityFieldsForType } from './activityFields';
import { clampDiaryActivityRanges } from './clampDiaryActivityRanges';
import type { DiaryActivity } from './diaryActivity';

/**
 * The activities of an entry in their order, with numbers that can be. One whose type the user changed
 * to one without a distance loses what belongs to it; a distance that was imported with the type stays.
 */
export function activitiesToSave(
  activities: readonly DiaryActivity[],
  before: readonly DiaryActivity[] = [],
): DiaryActivity[] {
  const formerTypes = new Map(before.map(({ id, activity_type }) => [id, activity_type]));
  return activities.map((activity, sort_order) => {
    const { id, activity_type: type, health_source_id } = activity;
    const isTypeKept = formerTypes.has(id) ? formerTypes.get(id) === type : health_source_id;
    const isMeasured = getActivityFieldsForType(type).showDistance || isTypeKept;
    return {
      ...clampDiaryActivityRanges(activity),
      ...(!isMeasured && { distance_km: null, elevation_gain_m: null, km_segments: null }),
      sort_order,
    };
  });
}
