import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { HealthWorkout } from '../store/healthStoreTypes';
import { mapWorkoutType } from './workoutType';

const ranks = { high: 3, medium: 2, low: 1, none: 0 };

export type DuplicateConfidence = keyof typeof ranks;

export type ComparedActivity = Pick<
  DiaryActivity,
  'id' | 'activity_type' | 'duration_minutes' | 'distance_km' | 'health_source_id'
>;

export interface WorkoutDuplicateCheck {
  isDuplicate: boolean;
  confidence: DuplicateConfidence;
  matchedActivity?: {
    id: string;
    type: string;
    duration: number | null | undefined;
    health_source_id?: string;
  };
  /** For the log. */
  reason?: string;
}

/** Minutes and kilometres by which two records of one workout may differ. */
const SAME_MINUTES = 5;
const SAME_KM = 0.5;

/** Whether the diary has the workout already: imported, or typed in by somebody who didn't wait for it. */
export function checkWorkoutDuplicate(
  workout: HealthWorkout,
  activities: readonly ComparedActivity[],
): WorkoutDuplicateCheck {
  const found = (
    activity: ComparedActivity,
    confidence: DuplicateConfidence,
    reason: string,
    id?: string,
  ) => ({
    isDuplicate: true,
    confidence,
    reason,
    matchedActivity: {
      id: activity.id,
      type: activity.activity_type,
      duration: activity.duration_minutes,
      ...(id && { health_source_id: id }),
    },
  });
  const imported = activities.find(({ health_source_id: id }) => id === workout.id);
  if (imported) return found(imported, 'high', 'Same health source ID', workout.id);
  const type = mapWorkoutType(workout.type);
  const alike = activities.find(
    ({ health_source_id: id, activity_type, duration_minutes: minutes }) =>
      !id && activity_type === type && Math.abs((minutes ?? 0) - workout.duration) <= SAME_MINUTES,
  );
  if (!alike) return { isDuplicate: false, confidence: 'none' };
  const { distance } = workout;
  const isAsLong =
    distance === null || Math.abs((alike.distance_km ?? 0) - distance) <= SAME_KM + 1e-9;
  const minutes = `${alike.duration_minutes ?? 0}m`;
  return isAsLong
    ? found(
        alike,
        'medium',
        `Similar ${type} activity (${minutes}, ${(alike.distance_km ?? 0).toFixed(1)}km)`,
      )
    : found(alike, 'low', `Similar ${type} duration (${minutes})`);
}

/**
 * Those that may be one of this store's workouts. Each phone gives a workout another id: what was imported on another one
 * is compared like what was typed in.
 */
export function notImportedHere<Activity extends ComparedActivity>(
  activities: readonly Activity[],
  workouts: readonly HealthWorkout[],
): Activity[] {
  const known = new Set<string | null | undefined>(workouts.map(({ id }) => id));
  return activities
    .filter(({ health_source_id: id }) => !known.has(id))
    .map((activity) => ({ ...activity, health_source_id: null }));
}

export const filterDuplicateWorkouts = (
  workouts: readonly HealthWorkout[],
  activities: readonly ComparedActivity[],
  threshold: DuplicateConfidence = 'medium',
) =>
  workouts.filter(
    (workout) => ranks[checkWorkoutDuplicate(workout, activities).confidence] < ranks[threshold],
  );

const spanOf = ({ startDate, endDate }: HealthWorkout) => +endDate - +startDate;

/** Two apps may record one workout: then both lie over each other for the most part. */
function isRecordedTwice(one: HealthWorkout, other: HealthWorkout): boolean {
  const common =
    Math.min(+one.endDate, +other.endDate) - Math.max(+one.startDate, +other.startDate);
  const isOfTwoApps = one.sourceName !== other.sourceName;
  return isOfTwoApps && common * 2 > Math.max(spanOf(one), spanOf(other));
}

/**
 * Those that the diary hasn't got yet. Of one that two apps recorded the longer is offered, and none that was stopped at
 * once.
 */
export function workoutsToOffer(
  workouts: readonly HealthWorkout[],
  imported: ReadonlySet<string>,
): HealthWorkout[] {
  const isImported = ({ id }: HealthWorkout) => imported.has(id);
  const kept = new Set<HealthWorkout>(workouts.filter(isImported));
  for (const workout of [...workouts].sort((a, b) => b.duration - a.duration)) {
    if (![...kept].some((other) => isRecordedTwice(workout, other))) kept.add(workout);
  }
  return workouts.filter(
    (workout) => kept.has(workout) && !isImported(workout) && Math.round(workout.duration) > 0,
  );
}
