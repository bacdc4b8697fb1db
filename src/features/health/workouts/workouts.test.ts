import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { i18n } from '@/i18n';
import { loadTexts } from '@/i18n/startI18n';
import { fillHealthStore } from '@/testing/memoryHealthConnect';
import { resetSyncState } from '../import/syncEngine';
import type { HealthWorkout } from '../store/healthStoreTypes';
import { convertWorkoutToActivity } from './convertWorkoutToActivity';
import { getImportQueueCount, processImportQueue, queueWorkoutForImport } from './importQueue';
import { checkWorkoutDuplicate, notImportedHere, workoutsToOffer } from './workoutDuplicates';
import { workoutName } from './workoutTexts';
import { mapWorkoutType } from './workoutType';

const start = new Date(2026, 0, 5, 9);
const workout = (fields: Partial<HealthWorkout> = {}): HealthWorkout => ({
  id: 'w',
  type: 'Running',
  title: null,
  startDate: start,
  endDate: new Date(+start + 45 * 60_000),
  localStart: fields.startDate ?? start,
  duration: 45,
  distance: 10.4,
  calories: null,
  elevationGainM: null,
  heartRateAvg: null,
  heartRateMax: null,
  sourceName: 'Health Connect',
  sourceId: 'w',
  zoneDistribution: null,
  heartRateSamples: null,
  ...fields,
});
const activityOf = (fields: Partial<HealthWorkout>, maxHR: number | null = null) =>
  convertWorkoutToActivity(workout(fields), 'e', 0, maxHR, null);

test.each([
  ['Biathlon', 'shooting'],
  ['Nordic Walking', 'walking'],
  ['Roller Skiing', 'roller_skiing'],
  ['Cross Country Skiing', 'skiing'],
  ['kick-bike', 'scooter'],
  ['Rowing', 'swimming'],
  ['Skating', 'other'],
  ['Run', 'other'],
])('"%s" is %s', (name, type) => {
  expect(mapWorkoutType(name)).toBe(type);
});

test('a workout becomes an activity that can be believed, and says where it comes from', () => {
  const long = { duration: 1500, distance: 620, calories: 12_000, elevationGainM: -3 };
  expect(activityOf(long)).toMatchObject({
    duration_minutes: 1440,
    distance_km: 500,
    calories: 10_000,
    elevation_gain_m: null,
    intensity: 4,
    zone_splits: null,
  });
  const measured = { calories: 650.4, heartRateAvg: 147.6, heartRateMax: 176 };
  expect(activityOf(measured, 190)).toMatchObject({
    activity_type: 'running',
    custom_activity_name: 'Morning Run',
    health_source_id: 'w',
    zone_splits: [{ zone: 3, duration_minutes: 45, distance_km: 10.4, sort_order: 0 }],
    intensity: 6,
    notes:
      'Imported from Health Connect | HR: avg 148, max 176 bpm | Calories: 650 kcal (rounded from 650.4) | Zones: Z3: 45m | Intensity: 6/10',
  });
});

test('the recorded heart rate tells the zones of the whole workout, but a long gap has no zone of its own', () => {
  const minutes = [...Array(10).keys(), 20, 21, 22];
  const heartRateSamples = minutes.map((minute) => ({
    timestamp: new Date(+start + minute * 60_000),
    hr: minute < 20 ? 130 : 170,
  }));
  expect(activityOf({ heartRateSamples, distance: 11 }, 190).zone_splits).toEqual([
    { zone: 2, duration_minutes: 36.82, distance_km: 9, sort_order: 0 },
    { zone: 4, duration_minutes: 8.18, distance_km: 2, sort_order: 1 },
  ]);
});

test.each([
  ['the same workout', { health_source_id: 'w', activity_type: 'other' as const }, 'high'],
  ['one as long and as far', { duration_minutes: 42, distance_km: 10 }, 'medium'],
  ['one that went farther', { duration_minutes: 42, distance_km: 11 }, 'low'],
  ['a longer one', { duration_minutes: 51, distance_km: 10.4 }, 'none'],
  ['another import', { health_source_id: 'v', duration_minutes: 45 }, 'none'],
])('beside %s', (_, fields, confidence) => {
  const activity = { id: 'a', activity_type: 'running' as const, ...fields };
  expect(checkWorkoutDuplicate(workout(), [activity]).confidence).toBe(confidence);
});

test('a workout that another phone imported under its own id is known again, another of the day is not', () => {
  const activity = { id: 'a', activity_type: 'running' as const, duration_minutes: 45 };
  const imported = { ...activity, health_source_id: 'other phone', distance_km: 10.4 };
  const isKnownBeside = (...workouts: HealthWorkout[]) =>
    checkWorkoutDuplicate(workout(), notImportedHere([imported], workouts)).isDuplicate;
  expect(isKnownBeside(workout())).toBe(true);
  expect(isKnownBeside(workout(), workout({ id: 'other phone' }))).toBe(false);
});

test('of a workout that two apps recorded the longer is offered, and none where the diary has one', () => {
  const at = (hour: number, minute: number) => new Date(2026, 0, 5, hour, minute);
  const recorded = (id: string, sourceName: string, from: Date, to: Date) =>
    workout({ id, sourceName, startDate: from, endDate: to, duration: (+to - +from) / 60_000 });
  const workouts = [
    recorded('phone', 'phone', at(10, 1), at(11, 0)),
    recorded('watch', 'watch', at(10, 0), at(11, 2)),
    // A part of the run alone, by its end.
    recorded('stretching', 'phone', at(10, 50), at(11, 5)),
    recorded('evening', 'phone', at(18, 0), at(19, 0)),
    workout({ id: 'by mistake', startDate: at(20, 0), endDate: at(20, 0), duration: 0.2 }),
  ];
  const offered = (...imported: string[]) =>
    workoutsToOffer(workouts, new Set(imported)).map(({ id }) => id);
  expect(offered()).toEqual(['watch', 'stretching', 'evening']);
  expect(offered('phone')).toEqual(['stretching', 'evening']);
});

test('a workout that waits is added once it can be read', async () => {
  resetSyncState();
  await storage.clearAll({ includeDeviceLocal: true });
  appStore.getState().updateConsent('health_data', true);
  await storage.updateHealthSettings({ health_enabled: true });
  await queueWorkoutForImport(workout(), 'e', 'ida', 2, 190, null);
  await queueWorkoutForImport(workout(), 'e', 'ida', 3, 190, null);
  const fail = { readRecords: () => Promise.reject(new Error('Permission denied')) };
  fillHealthStore([], ['ExerciseSession', 'HeartRate'], fail);
  expect(await processImportQueue()).toMatchObject([{ success: false }]);
  expect(await getImportQueueCount()).toBe(1);
  const session = {
    recordType: 'ExerciseSession',
    startTime: start.toISOString(),
    endTime: new Date(+start + 45 * 60_000).toISOString(),
    exerciseType: 56,
    metadata: { id: 'w', dataOrigin: 'watch' },
  };
  fillHealthStore([session], ['ExerciseSession', 'HeartRate']);
  expect(await processImportQueue()).toMatchObject([{ success: true }]);
  expect(await getImportQueueCount()).toBe(0);
  expect(await storage.getDiaryActivities()).toMatchObject([
    { diary_entry_id: 'e', sort_order: 2, health_source_id: 'w' },
  ]);
});

test.each([
  { type: 'Stair Climbing', title: null, shown: 'Treppensteigen' },
  { type: 'Running', title: 'Abendrunde', shown: 'Abendrunde' },
  // Another app's own word.
  { type: 'Parkour', title: null, shown: 'Parkour' },
])('a workout of $type is called $shown in German', async ({ shown, ...fields }) => {
  await loadTexts(i18n, 'de');
  expect(workoutName(i18n.getFixedT('de'), workout(fields))).toBe(shown);
});
