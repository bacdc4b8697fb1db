import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import {
  makeDailySleep,
  makeDiaryActivity,
  makeDiaryEntry,
  makeFitnessMetric,
} from '@/testing/factories';
import { computePeriodStats, type StatsInput } from './periodStats';

const entry = (id: string, entry_date: string, fields: Partial<DiaryEntry> = {}) =>
  makeDiaryEntry({ id, entry_date, ...fields });
const activity = (diary_entry_id: string, fields: Partial<DiaryActivity>) =>
  makeDiaryActivity({ diary_entry_id, distance_km: null, intensity: null, ...fields });
const statsOf = (input: Partial<StatsInput>) =>
  computePeriodStats({ entries: [], activities: [], ...input }, '2026-03-01', '2026-03-31');

const entries = [
  entry('run', '2026-03-01', { temperature: 10 }),
  entry('race', '2026-03-31', { entry_type: 'race' }),
  entry('check-in', '2026-03-01', { entry_type: 'daily_check_in', mood: 4, temperature: 14 }),
  entry('before', '2026-02-28'),
  entry('after', '2026-04-01'),
];

test('sums take the activities of the period, the type filter and nothing else', () => {
  const activities = [
    activity('run', { activity_type: 'running', distance_km: 10, duration_minutes: 50 }),
    activity('race', { activity_type: 'skiing', distance_km: 20, duration_minutes: 60 }),
    activity('before', { activity_type: 'running', distance_km: 100 }),
    activity('elsewhere', { activity_type: 'running', distance_km: 100 }),
  ];
  expect(statsOf({ entries, activities })).toMatchObject({ totalDistance: 30, sessionCount: 2 });
  const running = statsOf({ entries, activities, activityTypeFilter: ['running'] });
  expect(running).toMatchObject({ totalDistance: 10, totalDuration: 50, sessionCount: 2 });
  expect(running.wellnessData).toEqual([{ date: '2026-03-01', mood: 4, energy: null }]);
  expect(running.conditionsData).toEqual([{ date: '2026-03-01', temperature: 12, humidity: null }]);
});

test('a pace comes only from where time and distance are both known', () => {
  const stats = statsOf({
    entries,
    activities: [
      activity('run', { activity_type: 'running', distance_km: 10, duration_minutes: 50 }),
      activity('run', { activity_type: 'strength', duration_minutes: 60 }),
      activity('race', {
        duration_minutes: null,
        zone_splits: [
          { zone: 2, duration_minutes: 12, distance_km: 2 },
          { zone: 2, duration_minutes: 30 },
          { zone: 3, distance_km: 5 },
        ],
      }),
    ],
  });
  expect(stats).toMatchObject({ totalDuration: 110, avgPace: 5 });
  expect(stats.zoneDistribution).toMatchObject({
    byDuration: { 2: 42 },
    paces: { 2: 6, 3: null },
  });
});

test.each([
  {
    effort: { zone_splits: [{ zone: 2, duration_minutes: 30 }], intensity: 9 },
    shares: { 2: 100, 5: 0 },
  },
  { effort: { intensity: 9 }, shares: { 2: 0, 5: 100 } },
  { effort: { intensity: 0 }, shares: { 2: 0, 5: 0 } },
  {
    effort: {
      zone_splits: [
        { zone: 2, duration_minutes: 30 },
        { zone: 7, duration_minutes: 30 },
      ],
    },
    shares: { 2: 50, 5: 0 },
  },
])('$effort gives zones $shares', ({ effort, shares }) => {
  const stats = statsOf({ entries, activities: [activity('run', effort)] });
  expect(stats.zoneDistribution.percentagesByDuration).toMatchObject(shares);
});

test('shots count by the kind of firing', () => {
  const shooting = { activity_type: 'shooting' } as const;
  const stats = statsOf({
    entries,
    activities: [
      activity('race', { ...shooting, shots_count: 20 }),
      activity('run', { ...shooting, shots_count: 40, is_dry_firing: 'true' as never }),
      activity('run', { ...shooting, shots_count: 0, is_dry_firing: true }),
    ],
  });
  expect(stats).toMatchObject({ totalShots: 60, liveShots: 20, dryShots: 40 });
  expect(stats).toMatchObject({ liveFiringSessions: 1, dryFiringSessions: 2 });
  expect(stats.shootingData.map(({ shots }) => shots)).toEqual([40, 20]);
});

test('the server’s mean of a day replaces the single values', () => {
  const metric = (metric_type: 'hrv' | 'weight', value: number) =>
    makeFitnessMetric({ metric_type, value, measured_at: '2026-03-05T23:30:00Z' });
  const { healthData } = statsOf({
    dailySleeps: [makeDailySleep({ date: '2026-03-05', sleep_hours: 7 })],
    fitnessMetrics: [metric('hrv', 90), metric('weight', 59), metric('weight', 61)],
    fitnessAggregates: [
      { id: '', athlete_id: '', metric_type: 'hrv', date: '2026-03-05', avg_value: 80 },
    ],
  });
  const measured = { sleepHours: 7, hrv: 80, restingHR: null, vo2max: null, weight: 61 };
  expect(healthData).toEqual([{ date: '2026-03-05', ...measured }]);
});
