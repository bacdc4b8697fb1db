import type { Athlete } from '@/features/athletes/model/athlete';
import type { HealthWorkout } from '@/features/health/store/healthStoreTypes';
import { convertWorkoutToActivity } from '@/features/health/workouts/convertWorkoutToActivity';
import { getEffectiveMaxHR } from '@/features/trainingload/model/heartRateLimits';
import { hasMeasuredHRSamples } from '@/features/trainingload/model/heartRateSamples';
import { rounded } from '@/shared/rounded';
import { type EnteredActivity, emptyActivity } from '../model/enteredActivity';

/** A workout as if it had been entered: everything can still be corrected. */
export function enteredFromWorkout(
  workout: HealthWorkout,
  { birth_date, hr_zone_settings: settings }: Pick<Athlete, 'birth_date' | 'hr_zone_settings'>,
): EnteredActivity {
  const maxHR = getEffectiveMaxHR(birth_date, settings);
  const activity = convertWorkoutToActivity(workout, '', 0, maxHR, settings);
  const { activity_type: activityType } = activity;
  return {
    ...emptyActivity(),
    activityType,
    customActivityName:
      workout.title ?? (activityType === 'other' ? (activity.custom_activity_name ?? null) : null),
    distanceKm: activity.distance_km ?? null,
    // The picker has no hundredths, and a trainee no use for them.
    durationMinutes: activity.duration_minutes ? rounded(activity.duration_minutes, 60) : null,
    elevationGainM: activity.elevation_gain_m || null,
    intensity: activity.intensity ?? null,
    zoneSplits: activity.zone_splits ?? null,
    zoneSplitMode: activity.zone_split_mode ?? null,
    areZonesEstimated: !hasMeasuredHRSamples(workout.heartRateSamples, workout.duration),
    heartRateAvg: activity.heart_rate_avg,
    heartRateMax: activity.heart_rate_max,
    calories: activity.calories,
    healthSourceId: workout.id,
  };
}
