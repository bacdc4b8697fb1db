import type { HealthConnectClient } from '@/platform/healthConnect.types';

type ExerciseName = keyof HealthConnectClient['ExerciseType'];

const names: Partial<Record<ExerciseName, string>> = {
  RUNNING: 'Running',
  RUNNING_TREADMILL: 'Running',
  BIKING: 'Cycling',
  BIKING_STATIONARY: 'Cycling',
  SWIMMING_POOL: 'Swimming',
  SWIMMING_OPEN_WATER: 'Swimming',
  WALKING: 'Walking',
  HIKING: 'Hiking',
  SKIING: 'Skiing',
  SNOWBOARDING: 'Snowboarding',
  STRENGTH_TRAINING: 'Strength Training',
  WEIGHTLIFTING: 'Strength Training',
  CALISTHENICS: 'Strength Training',
  YOGA: 'Yoga',
  PILATES: 'Pilates',
  ELLIPTICAL: 'Elliptical',
  ROWING: 'Rowing',
  ROWING_MACHINE: 'Rowing',
  STAIR_CLIMBING: 'Stair Climbing',
  STAIR_CLIMBING_MACHINE: 'Stair Climbing',
  TENNIS: 'Tennis',
  TABLE_TENNIS: 'Tennis',
  BASKETBALL: 'Basketball',
  SOCCER: 'Soccer',
  VOLLEYBALL: 'Volleyball',
  GOLF: 'Golf',
  MARTIAL_ARTS: 'Martial Arts',
  BOXING: 'Martial Arts',
  DANCING: 'Dance',
  SKATING: 'Skating',
  ICE_SKATING: 'Skating',
  SURFING: 'Surfing',
  HIGH_INTENSITY_INTERVAL_TRAINING: 'HIIT',
  BOOT_CAMP: 'Boot Camp',
  STRETCHING: 'Stretching',
};

export const UNNAMED_EXERCISE = 'Other Workout';

/** In the words by which a workout's kind of activity is found. */
export function nameOfExercise(types: HealthConnectClient['ExerciseType'], type: unknown): string {
  const member = Object.entries(types).find(([, value]) => value === type)?.[0];
  return names[member as ExerciseName] ?? UNNAMED_EXERCISE;
}
