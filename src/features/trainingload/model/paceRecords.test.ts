import type { KmSegment } from '@/features/diary/model/diaryActivity';
import { makeDiaryActivity } from '@/testing/factories';
import { inTimeZones } from '@/testing/inTimeZones';
import { deviceMeasuredKilometres, type PaceActivity, paceRecords } from './paceRecords';
import { computeStatsRecords } from './statsRecords';

const split = (fields: Partial<KmSegment> = {}): KmSegment => ({
  segment_number: 1,
  distance_km: 1,
  duration_seconds: 300,
  heart_rate_avg: null,
  elevation_gain_m: 0,
  ...fields,
});
const run = (seconds: readonly number[], fields: Partial<PaceActivity> = {}): PaceActivity => ({
  activityType: 'running',
  healthSourceId: 'workout',
  segments: seconds.map((duration_seconds) => split({ duration_seconds })),
  date: '2026-03-30',
  entryId: 'run',
  ...fields,
});

test.each([
  { why: 'a remainder', splits: [{}, {}, {}, { distance_km: 0.4 }], counted: 3 },
  {
    why: 'nearly a kilometre',
    splits: [{ distance_km: 0.98 }, { distance_km: 1.02 }, {}],
    counted: 3,
  },
  { why: 'a short split in the middle', splits: [{}, { distance_km: 0.97 }, {}], counted: 0 },
  { why: 'no climb', splits: [{}, { elevation_gain_m: null }], counted: 0 },
  { why: 'no time', splits: [{}, { duration_seconds: null }], counted: 0 },
  { why: 'the fastest believable time', splits: [{ duration_seconds: 120 }], counted: 1 },
  { why: 'an unbelievable time', splits: [{}, { duration_seconds: 119 }], counted: 0 },
  { why: 'no device', source: ' ', splits: [{}], counted: 0 },
])('$why: $counted kilometres count', ({ splits, source = 'workout', counted }) => {
  const activity = run([], { segments: splits.map(split), healthSourceId: source });
  expect(deviceMeasuredKilometres(activity)).toHaveLength(counted);
});

test('the fastest kilometres in a row make the record, the later of two equal ones', () => {
  const [group] = paceRecords([
    run([300, 290, 280, 270, 280, 290], { date: '2025-05-01', entryId: 'old' }),
    run([275, 285, 280, 285, 285], { date: '2026-03-29' }),
  ]);
  const [one, five] = group!.entries;
  expect(one).toMatchObject({ allTime: { durationSeconds: 270, entryId: 'old' } });
  expect(five).toMatchObject({ allTime: { durationSeconds: 1410, paceSecondsPerKm: 282 } });
  expect(five!.allTime.date).toBe('2026-03-29');
});

test('types stand in their order', () => {
  const types = ['other', 'swimming', 'scooter', 'walking', 'running'] as const;
  const records = paceRecords(types.map((activityType) => run([400], { activityType })));
  expect(records.map(({ activityType }) => activityType)).toEqual([...types].reverse());
});

inTimeZones(() => {
  test.each([
    { date: '2025-12-31', isRecent: true },
    { date: '2025-12-30', isRecent: false },
    { date: '2026-04-01', isRecent: true },
  ])('half past midnight on 30 March, a run of $date is recent: $isRecent', (given) => {
    const [group] = paceRecords([run([300], given)], new Date(2026, 2, 30, 0, 30));
    expect(group!.entries[0]!.recent !== null).toBe(given.isRecent);
  });
});

test('hills count over all runs together, and not for the bike', () => {
  const segments = [split({ elevation_gain_m: 20 }), split({ duration_seconds: 310 })];
  const last = split({ distance_km: 0.5, duration_seconds: 160, elevation_gain_m: 15 });
  const activity = (activity_type: 'running' | 'cycling', km_segments: KmSegment[]) =>
    makeDiaryActivity({ diary_entry_id: 'day', activity_type, km_segments });
  const activities = [
    activity('running', segments),
    activity('cycling', segments),
    activity('running', [last]),
  ];
  const entries = new Map([['day', { entry_date: '2026-03-30' }]]);
  expect(computeStatsRecords(activities, entries).gradeAdjusted).toEqual([
    {
      activityType: 'running',
      secondsPerKm: 287.3,
      realSecondsPerKm: 308,
      distanceKm: 2.5,
      climbM: 35,
    },
  ]);
});

test('the best of the whole diary', () => {
  const activity = (id: string, minutes: number, fields = {}) =>
    makeDiaryActivity({ id, diary_entry_id: id, duration_minutes: minutes, ...fields });
  const activities = [
    activity('sprint', 29, { intensity: 10 }),
    activity('run', 30, { activity_type: 'running', intensity: 8, distance_km: 21.1 }),
    activity('same', 20, { activity_type: 'running', distance_km: 21.1 }),
    activity('unknown', 500),
  ];
  const days = { sprint: '2026-03-24', run: '2026-03-23', same: '2026-03-30' };
  const entries = new Map(Object.entries(days).map(([id, entry_date]) => [id, { entry_date }]));
  const records = computeStatsRecords(activities, entries, new Date('2026-03-30T12:00:00Z'));
  expect(records).toMatchObject({
    longestRun: { id: 'run', isNew: false },
    longestSession: { id: 'run' },
    hardestSession: { id: 'run' },
    longestCycling: null,
    biggestClimb: null,
  });
});
