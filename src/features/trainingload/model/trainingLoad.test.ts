import { addDays, lastNDayKeys } from '@/shared/days';
import { inTimeZones } from '@/testing/inTimeZones';
import {
  buildDailyTss,
  computeTrainingLoad,
  formsByDay,
  trainingLoadSeries,
  tsbSeries,
} from './trainingLoad';
import { activityTssBreakdown, type ScoredActivity } from './trainingStress';

const inZones = (...splits: [zone: number, minutes: number | null][]) => ({
  zone_splits: splits.map(([zone, duration_minutes]) => ({ zone, duration_minutes })),
});
const hour = { activity_type: 'running', duration_minutes: 60 } as const;

test.each<{ activity: object; threshold?: number; tss: number; tier: string }>([
  { activity: { ...hour, ...inZones([2, 40], [4, 20]) }, tss: 62.75, tier: 'zone_splits' },
  { activity: { ...hour, ...inZones([2, null], [9, 20]) }, tss: 54.76, tier: 'rpe' },
  { activity: { ...hour, heart_rate_avg: 150 }, threshold: 170, tss: 77.85, tier: 'heart_rate' },
  { activity: { ...hour, heart_rate_avg: 200 }, threshold: 170, tss: 132.25, tier: 'heart_rate' },
  { activity: { ...hour, heart_rate_avg: 50 }, threshold: 170, tss: 9, tier: 'heart_rate' },
  { activity: { ...hour, heart_rate_avg: 150, intensity: 0.4 }, tss: 16, tier: 'rpe' },
  {
    activity: { activity_type: 'strength', duration_minutes: '45', intensity: '6' },
    tss: 40.344,
    tier: 'rpe',
  },
  { activity: { ...hour, activity_type: 'yoga', intensity: 0 }, tss: 43.808, tier: 'rpe' },
  {
    activity: { ...hour, activity_type: 'shooting', is_dry_firing: 'true' },
    tss: 16.428,
    tier: 'rpe',
  },
  { activity: { ...hour, activity_type: 'rest', ...inZones([5, 60]) }, tss: 0, tier: 'rpe' },
])('$activity scores $tss by $tier', ({ activity, threshold = null, tss, tier }) => {
  const score = activityTssBreakdown(activity as ScoredActivity, threshold);
  expect(score.tss).toBeCloseTo(tss, 2);
  expect(score.tier).toBe(tier);
});

test('entries of one day add up, and days without load are absent', () => {
  const asked: string[] = [];
  const days = buildDailyTss(
    [
      { entry_date: '2026-01-10', activities: [{ ...hour, heart_rate_avg: 170 }] },
      { entry_date: '2026-01-10', activities: [{ ...hour, heart_rate_avg: 170 }] },
      { entry_date: '2026-01-11', activities: [{ activity_type: 'rest' }] },
      { entry_date: '2026-01-12', activities: [] },
    ],
    (day) => {
      asked.push(day);
      return 170;
    },
  );
  expect([...days]).toEqual([['2026-01-10', 200]]);
  expect(asked).not.toContain('2026-01-12');
});

inTimeZones(() => {
  // Clocks change on 29 March in Prague, on 8 March in Los Angeles.
  const now = new Date(2026, 2, 30, 0, 30);

  test.each([
    { load: 'nothing', days: {}, expected: [0, 0, 0] },
    { load: '43 today', days: { 0: 43 }, expected: [2, 10.8, -8.7] },
    { load: '43 tomorrow and 91 days ago', days: { '-1': 43, 91: 43 }, expected: [0, 0, 0] },
    { load: '4300 ninety days ago', days: { 90: 4300 }, expected: [2.8, 0, 2.8] },
  ])('$load gives fitness, fatigue and form of $expected', ({ days, expected }) => {
    const dailyTss = new Map(
      Object.entries(days).map(([ago, tss]) => [lastNDayKeys(1, addDays(now, -ago))[0]!, tss]),
    );
    expect(Object.values(computeTrainingLoad(dailyTss, now))).toEqual(expected);
  });

  test('100 every day', () => {
    const dailyTss = new Map(lastNDayKeys(91, now).map((day) => [day, 100]));
    expect(computeTrainingLoad(dailyTss, now)).toEqual({ ctl: 98.7, atl: 100, tsb: -1.3 });
  });

  test('each point of a series is the load of its own day', () => {
    const dailyTss = new Map(lastNDayKeys(200, now).map((day, index) => [day, (index * 37) % 90]));
    const points = trainingLoadSeries(dailyTss, 30, now);
    expect(points.map(({ date }) => date)).toEqual(lastNDayKeys(30, now));
    for (const [index, { date, ...load }] of points.entries()) {
      expect(load).toEqual(computeTrainingLoad(dailyTss, addDays(now, index - 29)));
    }
    expect(tsbSeries(dailyTss, 0, now)).toEqual([]);
  });

  test('a diary has a form four weeks after its first load', () => {
    const dailyTss = new Map(lastNDayKeys(30, now).map((day) => [day, 80]));
    expect([...formsByDay(dailyTss, 14, now).keys()]).toEqual(lastNDayKeys(2, now));
  });
});
