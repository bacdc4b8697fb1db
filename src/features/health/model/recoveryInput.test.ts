import type { MetricType } from '@/features/health/model/fitnessMetric';
import { addDays, parseDate, toDateString } from '@/shared/days';
import {
  makeDailySleep,
  makeDiaryEntry,
  makeFemaleCycle,
  makeFitnessMetric,
} from '@/testing/factories';
import { inTimeZones } from '@/testing/inTimeZones';
import { detectIllnessSignal } from './illnessSignal';
import { countHRVDataDays, getRecentMetric } from './metricWindows';
import { readinessHistory } from './readinessHistory';
import { buildRecoveryInput } from './recoveryInput';

const metric = (metric_type: MetricType, value: number, at: Date) =>
  makeFitnessMetric({ metric_type, value, measured_at: at.toISOString() });
const checkIn = (entry_date: string, mood: number) =>
  makeDiaryEntry({ id: entry_date, entry_date, entry_type: 'daily_check_in', mood });

afterEach(() => jest.useRealTimers());

inTimeZones(() => {
  // Half past midnight after the clocks went back in Prague, and a morning after they went forward.
  test.each(['2026-10-26T00:30:00', '2026-03-30T07:00:00'])(
    'at %s this morning’s values count, which are stamped at noon',
    (now) => {
      jest.useFakeTimers({ now: new Date(now) });
      const noon = (daysAgo: number) => addDays(parseDate(now.slice(0, 10)), -daysAgo);
      const metrics = [0, 2, 3, 6, 7, 29, 30].flatMap((daysAgo) => [
        metric('hrv', 100 - daysAgo, noon(daysAgo)),
        metric('resting_hr', 50 + daysAgo, noon(daysAgo)),
      ]);
      const input = buildRecoveryInput({ metrics, sleeps: [] });
      expect(input).toMatchObject({ currentHRV: 99, currentRestingHR: 51 });
      expect(input.baselineHRV).toBeCloseTo(100 - 47 / 6);
      expect(input.baselineRestingHR).toBe(50 + 11 / 4);
      expect(getRecentMetric(metrics, 'hrv')).toBe(100);
      expect(detectIllnessSignal(metrics).level).toBe('none');
    },
  );

  test('the night before last night counts until the last one is there', () => {
    // A day of 25 hours in Prague.
    const end = new Date(2026, 9, 25, 7);
    const nights = (...days: string[]) =>
      days.map((date, index) => makeDailySleep({ date, sleep_hours: 6 + index }));
    const lastOf = (sleeps: ReturnType<typeof nights>, entries = [checkIn('2026-10-24', 3)]) =>
      buildRecoveryInput({ metrics: [], sleeps, entries }, null, end).lastSleep?.date;
    expect(lastOf(nights('2026-10-24', '2026-10-23'))).toBe('2026-10-24');
    expect(lastOf(nights('2026-10-24', '2026-10-25'))).toBe('2026-10-25');
    expect(lastOf(nights('2026-10-23'))).toBeUndefined();
    const told = [{ ...checkIn('2026-10-25', 3), sleep_hours: 9 }];
    expect(lastOf([], told)).toBe('2026-10-25');
    const week = nights('2026-10-18', '2026-10-17', '2026-10-25');
    const input = buildRecoveryInput({ metrics: [], sleeps: week, entries: told }, null, end);
    expect(input).toMatchObject({ lastSleep: { sleep_hours: 8 }, averageSleepHours: 7 });
  });

  test.each([
    { days: [0, 3, 4, 28], current: 2, baseline: 4, baselineDays: 3 },
    { days: [0, 3, 4, 29], current: 2, baseline: null, baselineDays: 2 },
    { days: [2, 3, 4, 30], current: 2, baseline: 4, baselineDays: 3 },
    { days: [3, 4, 5, 6], current: 0, baseline: null, baselineDays: 0 },
  ])('check-ins $days days ago', ({ days, ...expected }) => {
    const today = new Date(2026, 2, 30, 0, 30);
    const entries = days.map((ago, index) =>
      checkIn(toDateString(addDays(today, -ago)), index === 0 ? 2 : 4),
    );
    const { wellness } = buildRecoveryInput({ metrics: [], sleeps: [], entries }, null, today);
    expect(wellness).toMatchObject(expected);
  });

  test.each([
    { on: '2026-04-05', day: 17, phase: 'luteal' },
    { on: '2026-03-19', day: 28, phase: 'luteal' },
    { on: '2026-04-23', day: 35, phase: 'luteal' },
    { on: '2026-04-24', day: 36, phase: null },
    { on: '2026-01-01', day: null, phase: null },
  ])('on $on the cycle is on day $day', ({ on, day, phase }) => {
    const cycles = [
      makeFemaleCycle({ start_date: '2026-02-20', end_date: '2026-03-19', cycle_length: 28 }),
      makeFemaleCycle({ start_date: '2026-03-20' }),
    ];
    const records = { metrics: [], sleeps: [], cycles };
    const input = buildRecoveryInput(records, null, parseDate(on));
    expect(input).toMatchObject({ cycleDay: day, cyclePhase: phase });
  });

  test('a history has one point a day, each scored as in its evening', () => {
    const today = new Date(2026, 2, 30, 0, 30);
    const sleeps = [makeDailySleep({ date: '2026-03-28', sleep_hours: 8, sleep_quality: 5 })];
    const form = new Map([['2026-03-29', -31]]);
    expect(readinessHistory({ metrics: [], sleeps }, form, 4, today)).toEqual([
      { date: '2026-03-27', score: null, tsb: null },
      { date: '2026-03-28', score: 100, tsb: null },
      { date: '2026-03-29', score: 40, tsb: -31 },
      { date: '2026-03-30', score: null, tsb: null },
    ]);
  });
});

test('two values of one day are one day of data', () => {
  const at = (time: string) => metric('hrv', 60, new Date(time));
  const metrics = [
    at('2026-03-01T05:00:00Z'),
    at('2026-03-01T06:00:00Z'),
    at('2026-03-02T05:00:00Z'),
  ];
  expect(countHRVDataDays(metrics, 30, new Date('2026-03-03T05:00:00Z'))).toBe(2);
});

const now = Date.parse('2026-03-30T12:00:00Z');
/** One value a day, the newest first. */
const daily = (type: MetricType, ...values: (number | null)[]) =>
  values.flatMap((value, daysAgo) =>
    value === null ? [] : metric(type, value, new Date(now - daysAgo * 86_400_000 - 3_600_000)),
  );

test.each([
  { metrics: [], level: 'none', keys: [] },
  { metrics: daily('resting_hr', 58, 58, 50, 50, 50), level: 'none', keys: [] },
  {
    metrics: [
      ...daily('resting_hr', 57, 57, 50, 50, 50),
      ...daily('hrv', 45, 45, 50, 50, 50, 50, 50),
    ],
    level: 'possible',
    keys: ['rhrUp', 'hrvDown'],
  },
  {
    metrics: [
      ...daily('resting_hr', 56.9, 56.9, 50, 50, 50),
      ...daily('hrv', 45, 45, 50, 50, 50, 50, 50),
      ...daily('spo2', 94),
    ],
    level: 'none',
    keys: [],
  },
  {
    metrics: [
      ...daily('hrv', 30, 30, 50, 50, 50, 50),
      ...daily('resting_hr', 58, 58, 50, 50, 50),
      ...daily('spo2', 93.6),
    ],
    level: 'possible',
    keys: ['rhrUp', 'spo2Low'],
  },
  {
    metrics: [
      ...daily('resting_hr', 58, 58, 50, 50, 50),
      ...daily('hrv', 45, 45, 50, 50, 50, 50, 50),
      ...daily('spo2', 93),
      ...daily('respiratory_rate', 17, null, 14, 14, 14),
    ],
    level: 'likely',
    keys: ['rhrUp', 'hrvDown', 'respUp', 'spo2Low'],
  },
])('$keys make an illness $level', ({ metrics, level, keys }) => {
  const signal = detectIllnessSignal(metrics, now);
  expect(signal.level).toBe(level);
  expect(signal.reasons.map(({ key }) => key)).toEqual(keys);
});
