import type { ActivityType } from './diaryActivity';

export interface ActivityFields {
  showDistance: boolean;
  showDuration: boolean;
  showHeartRate: boolean;
  showCalories: boolean;
}

const all = { showDistance: true, showDuration: true, showHeartRate: true, showCalories: true };

const fewer: { [type in ActivityType]?: ActivityFields } = {
  strength: { ...all, showDistance: false },
  shooting: { showDistance: false, showDuration: true, showHeartRate: false, showCalories: false },
  rest: { showDistance: false, showDuration: false, showHeartRate: false, showCalories: false },
};

/** What can be measured of an activity; everything of one that only a newer app knows. */
export function getActivityFieldsForType(type: ActivityType | null | undefined): ActivityFields {
  return fewer[type as ActivityType] ?? all;
}
