import { addDays, toDateString } from '@/shared/days';
import { makeDailySleep, makeFitnessMetric } from '@/testing/factories';
import { knowsUsual } from '../model/readinessReasons';
import { buildRecoveryInput, type RecoveryInput } from '../model/recoveryInput';
import { calculateRecoveryScore } from '../model/recoveryScore';
import { type OverviewTile, overviewTiles } from './overviewTiles';

const unknown = buildRecoveryInput({ metrics: [], sleeps: [] });

function tile(key: OverviewTile['key'], known: Partial<RecoveryInput>) {
  const input = { ...unknown, ...known };
  const tiles = overviewTiles(calculateRecoveryScore(input), input, input.tsb);
  const { value, comparison, tone } = tiles.find((each) => each.key === key)!;
  if (comparison === null) return [value, 'nothing to compare with', tone];
  return [value, comparison?.difference ?? comparison?.text.split('.').at(-1), tone];
}

const night = (sleep_hours: number, averageSleepHours: number | null): Partial<RecoveryInput> => ({
  lastSleep: { date: '2026-01-10', sleep_hours, sleep_quality: null } as RecoveryInput['lastSleep'],
  averageSleepHours,
});

test.each([
  // 8.3 − 8.05 is less than 0.25 to a computer.
  { hours: 8.3, average: 8.05, shown: ['8.3', '+0.3 h', 'good'] },
  { hours: 7.2, average: 7, shown: ['7.2', undefined, 'neutral'] },
  { hours: 6.5, average: 7, shown: ['6.5', '−0.5 h', 'bad'] },
  { hours: 7.25, average: null, shown: ['7.3', 'nothing to compare with', 'neutral'] },
])('a night of $hours h against $average h', ({ hours, average, shown }) => {
  expect(tile('sleep', night(hours, average))).toEqual(shown);
});

test.each([
  { current: 52, baseline: 50, shown: ['52', '+4 %', 'good'] },
  { current: 51, baseline: 50, shown: ['51', undefined, 'neutral'] },
  { current: 40, baseline: 50, shown: ['40', '−20 %', 'bad'] },
])('a variability of $current ms against $baseline ms', ({ current, baseline, shown }) => {
  expect(tile('hrv', { currentHRV: current, baselineHRV: baseline })).toEqual(shown);
});

test.each([
  { current: 51.6, baseline: 50, shown: ['52', '+2', 'bad'] },
  { current: 51.4, baseline: 50, shown: ['51', undefined, 'neutral'] },
  { current: 47, baseline: 50, shown: ['47', '−3', 'good'] },
])('a resting pulse of $current against $baseline', ({ current, baseline, shown }) => {
  expect(tile('rhr', { currentRestingHR: current, baselineRestingHR: baseline })).toEqual(shown);
});

test.each([
  { days: [0], isCompared: false },
  { days: [0, 4], isCompared: true },
])('values of $days days ago are compared: $isCompared', ({ days, isCompared }) => {
  const today = new Date(2026, 0, 10, 9);
  const day = (daysAgo: number) => addDays(today, -daysAgo);
  const sleeps = days.map((each) => makeDailySleep({ date: toDateString(day(each)) }));
  const metrics = days.flatMap((each) =>
    (['hrv', 'resting_hr'] as const).map((metric_type) =>
      makeFitnessMetric({ metric_type, value: 55, measured_at: day(each).toISOString() }),
    ),
  );
  const input = buildRecoveryInput({ metrics, sleeps }, null, today);
  const score = calculateRecoveryScore(input);
  for (const { key, comparison } of overviewTiles(score, input, null)) {
    if (key !== 'form') expect(comparison).toBe(isCompared ? undefined : null);
  }
  expect(knowsUsual(input)).toBe(isCompared);
});

test.each([
  { tsb: null, shown: [null, 'formLater', 'neutral'] },
  { tsb: 0.3, shown: ['+0', 'optimalLoad', 'neutral'] },
  { tsb: -0.3, shown: ['0', 'optimalLoad', 'neutral'] },
  { tsb: 5, shown: ['+5', 'fresh', 'neutral'] },
  { tsb: 8, shown: ['+8', 'fresh', 'good'] },
  { tsb: -25, shown: ['-25', 'highFatigue', 'bad'] },
])('a form of $tsb', ({ tsb, shown }) => {
  expect(tile('form', { tsb })).toEqual(shown);
});
