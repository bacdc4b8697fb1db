import { makeDiaryActivity } from '@/testing/factories';
import { activitiesToSave } from './activitiesToSave';
import type { ActivityType, DiaryActivity } from './diaryActivity';

test.each<{ typed: Partial<DiaryActivity>; stored: Partial<DiaryActivity> }>([
  { typed: { heart_rate_avg: 187.6 }, stored: { heart_rate_avg: 188 } },
  { typed: { heart_rate_max: 300 }, stored: { heart_rate_max: 250 } },
  { typed: { intensity: 0 }, stored: { intensity: 1 } },
  { typed: { intensity: 4.5 }, stored: { intensity: 4.5 } },
  { typed: { calories: -20 }, stored: { calories: 0 } },
  { typed: { distance_km: Number.NaN }, stored: { distance_km: null } },
  { typed: { duration_minutes: 1500 }, stored: { duration_minutes: 1440 } },
  {
    typed: { zone_splits: [{ zone: 1, duration_minutes: 2000, distance_km: Number.NaN }] },
    stored: { zone_splits: [{ zone: 1, duration_minutes: 1440 }] },
  },
])('$typed is saved as $stored', ({ typed, stored }) => {
  const [saved] = activitiesToSave([makeDiaryActivity(typed)]);
  expect(saved).toMatchObject(stored);
  expect(saved).not.toHaveProperty('shots_count');
});

test.each<{
  rule: string;
  type: ActivityType;
  before?: ActivityType;
  source?: string;
  km: unknown;
}>([
  { rule: 'changed to strength', type: 'strength', before: 'running', km: null },
  { rule: 'made as strength', type: 'strength', km: null },
  { rule: 'changed to skiing', type: 'skiing', before: 'running', km: 8 },
  { rule: 'stored as strength', type: 'strength', before: 'strength', km: 8 },
  { rule: 'imported as strength', type: 'strength', source: 'workout', km: 8 },
  { rule: 'imported, then changed', type: 'rest', before: 'running', source: 'workout', km: null },
])('8 km of an activity $rule are saved as $km', ({ type, before, source, km }) => {
  const activity = makeDiaryActivity({
    activity_type: type,
    health_source_id: source,
    distance_km: 8,
    elevation_gain_m: 90,
  });
  const [saved] = activitiesToSave([activity], before && [{ ...activity, activity_type: before }]);
  expect(saved).toMatchObject({ distance_km: km, elevation_gain_m: km && 90 });
});

test('activities are numbered as they stand', () => {
  const [run, shoot] = [makeDiaryActivity({ sort_order: 4 }), makeDiaryActivity({ id: 'shoot' })];
  expect(activitiesToSave([run, shoot]).map(({ sort_order }) => sort_order)).toEqual([0, 1]);
});
