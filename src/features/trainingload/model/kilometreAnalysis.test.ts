import type { ActivityType, KmSegment } from '@/features/diary/model/diaryActivity';
import { aerobicDecoupling, decouplingBand } from './aerobicDecoupling';
import { gradeAdjustedPace, gradeFactor } from './gradeAdjustedPace';

const segment = (
  duration_seconds: number | null,
  fields: Partial<KmSegment> = {},
  index = 0,
): KmSegment => ({
  segment_number: index + 1,
  distance_km: 1,
  duration_seconds,
  heart_rate_avg: null,
  elevation_gain_m: null,
  ...fields,
});
const hilly = [
  segment(300, { elevation_gain_m: 20 }),
  segment(310, { elevation_gain_m: 0 }),
  segment(160, { distance_km: 0.5, elevation_gain_m: 15 }),
  segment(400),
];

test('a climb is worth time on the flat', () => {
  const pace = { secondsPerKm: 287.3, realSecondsPerKm: 308, distanceKm: 2.5, climbM: 35 };
  expect(gradeAdjustedPace(hilly, 'running')).toEqual(pace);
  expect(gradeFactor(500, 1000)).toBe(gradeFactor(450, 1000));
  expect(gradeFactor(-5, 1000)).toBe(1);
});

test.each<[string, KmSegment[] | null, ActivityType]>([
  ['a ride', hilly, 'cycling'],
  ['unknown climbs', [segment(300)], 'running'],
  ['flat ground', [segment(300, { elevation_gain_m: 0 })], 'running'],
  ['no segments', null, 'running'],
])('no adjusted pace: %s', (_, segments, type) => {
  expect(gradeAdjustedPace(segments, type)).toBeNull();
});

const run = (seconds: number[], rates: number[]) =>
  seconds.map((time, index) => segment(time, { heart_rate_avg: rates[index] ?? 150 }, index));

test('a second half with more heartbeats shows', () => {
  const rates = [140, 142, 144, 150, 152, 154];
  const result = aerobicDecoupling(run(Array(6).fill(300), rates))!;
  expect(result.percent).toBe(6.6);
  expect([result.first.heartRate, result.second.heartRate]).toEqual([142, 152]);
});

test.each([
  { seconds: [300, 300, 300, 300], first: 2 },
  { seconds: [300, 300, 300, 300, 300], first: 2 },
  { seconds: [240, 240, 360, 360], first: 2 },
  { seconds: [290, 290, 290, 290], first: null },
  { seconds: [500, 500, 500], first: null },
  { seconds: [220, 220, 380, 380], first: null },
])('$seconds is cut after $first kilometres', ({ seconds, first }) => {
  expect(aerobicDecoupling(run(seconds, []))?.first.distanceKm ?? null).toBe(first);
});

test.each([
  [-4, 'excellent'],
  [2.9, 'excellent'],
  [3, 'good'],
  [5, 'fatigued'],
  [8, 'fatigued'],
  [8.1, 'tooHard'],
])('%d percent is %s', (percent, band) => expect(decouplingBand(percent)).toBe(band));
