import type { ActivityType, DiaryActivity, ZoneSplit } from '@/features/diary/model/diaryActivity';
import { hrToZone } from '@/features/trainingload/model/heartRateLimits';
import {
  calculateZoneDistribution,
  filterValidHRSamples,
  hasMeasuredHRSamples,
} from '@/features/trainingload/model/heartRateSamples';
import type { Zone } from '@/features/trainingload/model/heartRateZones';
import type { HrZoneSettings } from '@/features/trainingload/model/hrZoneSettings';
import { calculateIntensityFromZones } from '@/features/trainingload/model/zoneSplits';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import { rounded } from '@/shared/rounded';
import type { HealthWorkout } from '../store/healthStoreTypes';
import { localStartOf } from '../store/placeClock';
import { mapWorkoutType } from './workoutType';

export const MAX_IMPORT_ELEVATION_M = 9999;
const MAX_MINUTES = 1440;
const MAX_KM = 500;
const MAX_CALORIES = 10_000;

type ByType<Value> = Partial<Record<ActivityType, Value>>;

/** Kilocalories an hour that can be believed. */
export const CALORIE_RATE_RANGES: ByType<[low: number, high: number]> = {
  running: [300, 1200],
  cycling: [200, 900],
  swimming: [300, 800],
  strength: [150, 600],
  skiing: [400, 1000],
  walking: [150, 500],
  scooter: [200, 700],
  roller_skiing: [350, 1000],
  other: [100, 1200],
};

/** The effort of an hour, where no heart rate tells it. */
export const BASE_RPE_BY_TYPE: ByType<number> = {
  running: 5,
  cycling: 4,
  swimming: 5,
  skiing: 5,
  roller_skiing: 5,
  walking: 3,
  scooter: 4,
  strength: 6,
  shooting: 4,
  other: 5,
};

// Records keep these words: every device shows them as they are.
export const ACTIVITY_NAME_LABELS: ByType<string> = {
  running: 'Run',
  cycling: 'Ride',
  swimming: 'Swim',
  skiing: 'Ski',
  walking: 'Walk',
  scooter: 'Scooter',
  roller_skiing: 'Roller Ski',
  strength: 'Strength',
  other: 'Workout',
};

function periodOf(hour: number): string {
  if (hour < 5 || hour > 20) return 'Night';
  if (hour < 12) return 'Morning';
  return hour < 17 ? 'Afternoon' : 'Evening';
}

const capped = (value: number | null, most: number) =>
  value && value > 0 ? rounded(Math.min(value, most), 100) : null;
const whole = (value: number | null) => (value && value > 0 ? Math.round(value) : null);

/** A new activity with what the workout tells; nothing is written. */
export function convertWorkoutToActivity(
  workout: HealthWorkout,
  diaryEntryId: string,
  sortOrder: number,
  maxHR: number | null,
  zoneSettings: HrZoneSettings | null | undefined,
): DiaryActivity {
  if (!workout?.id) throw new Error('Invalid workout data');
  const type = mapWorkoutType(workout.type);
  const elevation = workout.elevationGainM;
  const hasElevation = elevation !== null && Number.isFinite(elevation) && elevation >= 0;
  const measures = {
    distance_km: capped(workout.distance, MAX_KM),
    elevation_gain_m: hasElevation ? Math.round(Math.min(elevation, MAX_IMPORT_ELEVATION_M)) : null,
    duration_minutes: capped(workout.duration, MAX_MINUTES),
    heart_rate_avg: whole(workout.heartRateAvg),
    heart_rate_max: whole(workout.heartRateMax),
    calories:
      workout.calories && workout.calories > 0
        ? Math.floor(Math.min(workout.calories, MAX_CALORIES))
        : null,
  };
  warnOfCalories(workout.id, type, measures);
  const splits = maxHR && maxHR > 0 ? zonesOf(workout, measures, zoneSettings) : [];
  const byZones = splits.length > 0 ? calculateIntensityFromZones(splits, 'duration') : null;
  const intensity = byZones ?? intensityOf(type, measures.duration_minutes);
  return {
    id: generateId(),
    diary_entry_id: diaryEntryId,
    activity_type: type,
    custom_activity_name:
      workout.title ??
      `${periodOf(localStartOf(workout).getHours())} ${ACTIVITY_NAME_LABELS[type] ?? ACTIVITY_NAME_LABELS.other}`,
    intensity,
    ...measures,
    health_source_id: workout.id,
    zone_splits: splits.length > 0 ? splits : null,
    zone_split_mode: splits.length > 0 ? 'duration' : null,
    notes: notesOf(workout, measures, splits, intensity),
    sort_order: sortOrder,
    synced_at: null,
    is_dirty: true,
  };
}

type Measures = Pick<
  DiaryActivity,
  'distance_km' | 'duration_minutes' | 'heart_rate_avg' | 'heart_rate_max' | 'calories'
>;

function warnOfCalories(workoutId: string, activityType: ActivityType, measures: Measures): void {
  const { calories, duration_minutes: minutes } = measures;
  if (!calories || !minutes) return;
  const rate = (calories / minutes) * 60;
  const [low, high] = CALORIE_RATE_RANGES[activityType] ?? CALORIE_RATE_RANGES.other!;
  if (rate >= low && rate <= high) return;
  logger.warn('[HealthSync] Unusual calorie rate for activity type', {
    workoutId,
    activityType,
    caloriesPerHour: Math.round(rate),
    expectedRange: `${low}-${high}`,
    totalCalories: calories,
    durationMinutes: minutes,
  });
}

/** By the recorded heart rate, else all of it in the zone of the mean. */
function zonesOf(
  { heartRateSamples, duration }: HealthWorkout,
  { distance_km: km, duration_minutes: minutes, heart_rate_avg: average }: Measures,
  settings: HrZoneSettings | null | undefined,
): ZoneSplit[] {
  if (hasMeasuredHRSamples(heartRateSamples, duration)) {
    const samples = filterValidHRSamples(heartRateSamples);
    const { byDuration, totalMinutes } = calculateZoneDistribution(samples, settings);
    // In the cold a sensor loses the skin for most of a workout, whose load counts whole nevertheless.
    const isBrokenOff = minutes != null && totalMinutes < minutes / 2;
    const stretch = isBrokenOff ? minutes / totalMinutes : 1;
    return Object.entries(byDuration)
      .filter(([, inZone]) => inZone >= 1)
      .map(([zone, inZone], sort_order) => ({
        zone: Number(zone),
        duration_minutes: rounded(inZone * stretch, 100),
        ...(km && { distance_km: rounded((inZone / totalMinutes) * km, 100) }),
        sort_order,
      }));
  }
  if (!average || !minutes) return [];
  const zone: Zone = hrToZone(average, settings);
  return [{ zone, duration_minutes: minutes, ...(km && { distance_km: km }), sort_order: 0 }];
}

function intensityOf(type: ActivityType, minutes: number | null | undefined): number | null {
  if (!minutes) return null;
  const base = BASE_RPE_BY_TYPE[type] ?? BASE_RPE_BY_TYPE.other!;
  if (minutes < 30) return base + 1;
  return minutes > 90 ? base - 1 : base;
}

function notesOf(
  { sourceName, calories: rawCalories }: HealthWorkout,
  { heart_rate_avg: average, heart_rate_max: most, calories }: Measures,
  splits: readonly ZoneSplit[],
  intensity: number | null,
): string {
  const rates = [average && `avg ${average}`, most && `max ${most}`].filter(Boolean);
  const isRounded = rawCalories !== null && rawCalories % 1 > 0;
  const zones = splits.map(({ zone, duration_minutes }) => `Z${zone}: ${duration_minutes}m`);
  return [
    `Imported from ${sourceName}`,
    rates.length > 0 && `HR: ${rates.join(', ')} bpm`,
    calories &&
      `Calories: ${calories} kcal${isRounded ? ` (rounded from ${rawCalories.toFixed(1)})` : ''}`,
    zones.length > 0 && `Zones: ${zones.join(', ')}`,
    intensity && `Intensity: ${intensity}/10`,
  ]
    .filter(Boolean)
    .join(' | ');
}
