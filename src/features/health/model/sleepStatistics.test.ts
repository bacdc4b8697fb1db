import type { DailySleep } from '@/features/health/model/dailySleep';
import { addDays, lastNDayKeys } from '@/shared/days';
import {
  makeDailySleep,
  makeDiaryActivity,
  makeDiaryEntry,
  makeShootingSession,
  makeShot,
} from '@/testing/factories';
import { inTimeZones } from '@/testing/inTimeZones';
import { sleepImpact } from './sleepImpact';
import {
  circularClockStats,
  clockToMinutes,
  minutesToClock,
  sleepRegularity,
} from './sleepRegularity';
import { averageStageShares, sleepDebt, stagesInWindow } from './sleepStatistics';

/** Half past midnight on the Monday after the clocks went forward in Prague. */
const now = () => new Date(2026, 2, 30, 0, 30);

/** One night a day, the last one ended today. */
const nights = (...fields: Partial<DailySleep>[]) => {
  const days = lastNDayKeys(fields.length, now());
  return fields.map((each, index) => makeDailySleep({ date: days[index], ...each }));
};

inTimeZones(() => {
  beforeEach(() => jest.useFakeTimers({ now: now() }));
  afterEach(() => jest.useRealTimers());

  test('a long night pays no debt, and an eighth one is forgotten', () => {
    const week = nights(
      { sleep_hours: 1 },
      ...Array(4).fill({ sleep_hours: null }),
      { sleep_hours: 6.5 },
      { sleep_hours: 8.5 },
      { sleep_hours: 7.9 },
    );
    const summary = { nights: 3, debtHours: 1.5, averageHours: 7.6, targetHours: 8 };
    expect(sleepDebt(week)).toEqual(summary);
    expect(sleepDebt([])).toEqual({ nights: 0, debtHours: 0, averageHours: null, targetHours: 8 });
  });

  test('weekend nights are those that end on Saturday and Sunday', () => {
    const early = { bedtime: '22:00', wake_time: '06:00' };
    const late = { bedtime: '00:30', wake_time: '08:30' };
    // Friday to Monday, and the weekend before.
    const two = nights(late, late, early, early, early, early, early, late, late, early);
    expect(sleepRegularity(two)).toMatchObject({
      nights: 10,
      level: 'irregular',
      weekendShiftMinutes: 150,
    });
    expect(sleepRegularity(two.slice(2, 9)).weekendShiftMinutes).toBe(150);
    expect(sleepRegularity(two.slice(2, 8)).weekendShiftMinutes).toBeNull();
    const unclear = nights(early, { bedtime: '24:00' }, { bedtime: '7:5' }, early);
    expect(sleepRegularity(unclear)).toMatchObject({
      nights: 2,
      level: null,
      bedtime: { mean: '22:00', sdMinutes: 0 },
    });
  });
});

test.each([
  { times: ['23:30', '00:30'], mean: '00:00', sd: 30 },
  { times: ['22:00', '23:00', '00:00'], mean: '23:00', sd: 49 },
])('$times are $mean in the mean', ({ times, mean, sd }) => {
  const stats = circularClockStats(times.map((time) => clockToMinutes(time)!))!;
  expect(minutesToClock(stats.mean)).toBe(mean);
  expect(Math.round(stats.sd)).toBe(sd);
});

test('nights weigh alike in the shares of their stages', () => {
  jest.useFakeTimers({ now: now() });
  const stages = stagesInWindow(
    nights({ deep_sleep_minutes: 60 }, { light_sleep_minutes: 400 }, { rem_sleep_minutes: 400 }),
    7,
  );
  jest.useRealTimers();
  expect(stages).toHaveLength(2);
  expect(averageStageShares(stages)).toEqual({ deep: 50, rem: 50, light: 0, awake: 0 });
});

/** Nights of these hours, each followed by a training and a shooting with so many hits of two. */
function impactOf(days: { hours: number; rpe?: number; hits?: number }[]) {
  const dates = lastNDayKeys(days.length, addDays(now(), -10));
  const rows = days.map((day, index) => ({ ...day, date: dates[index]! }));
  const shootings = rows.filter(({ hits }) => hits !== undefined);
  return sleepImpact(
    rows.map(({ date, hours }) => makeDailySleep({ date, sleep_hours: hours })),
    rows.map(({ date }) => makeDiaryEntry({ id: date, entry_date: date })),
    rows.map(({ date, rpe }) =>
      makeDiaryActivity({ diary_entry_id: date, intensity: rpe ?? null }),
    ),
    shootings.flatMap(({ date }) => [
      makeShootingSession({
        id: date,
        session_date: `${date}T10:00:00`,
        dry_fire_results: [{ target_number: 9, hits: [false, false, false, false, false] }],
      }),
      makeShootingSession({ id: `zeroing ${date}`, type: 'zeroing', session_date: date }),
    ]),
    shootings.flatMap(({ date, hits }) => [
      ...[1, 2].map((shot) =>
        makeShot({ shooting_session_id: date, position_x: shot <= hits! ? 50 : 99 }),
      ),
      makeShot({ shooting_session_id: date, position_x: 99, deleted_at: '2026-03-01' }),
      makeShot({ shooting_session_id: `zeroing ${date}`, position_x: 99 }),
    ]),
  );
}

test('short nights are held against long ones', () => {
  const short = Array(5).fill({ hours: 6, rpe: 7, hits: 1 });
  const rested = Array(5).fill({ hours: 8, rpe: 5.5, hits: 2 });
  expect(impactOf([...short, ...rested])).toEqual({
    splitHours: 7,
    short: { days: 5, meanHours: 6, accuracy: 50, rpe: 7 },
    rested: { days: 5, meanHours: 8, accuracy: 100, rpe: 5.5 },
    accuracyDelta: 50,
    rpeDelta: 1.5,
  });
  expect(impactOf([...short, ...rested.slice(1)])).toBeNull();
  expect(impactOf([...short, ...short])).toBeNull();
  const unshot = rested.map(({ hits, ...day }, index) => (index === 0 ? day : { ...day, hits }));
  expect(impactOf([...short, ...unshot])).toMatchObject({ accuracyDelta: null, rpeDelta: 1.5 });
});
