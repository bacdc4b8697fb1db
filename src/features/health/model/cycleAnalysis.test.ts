import { makeFemaleCycle } from '@/testing/factories';
import { inTimeZones } from '@/testing/inTimeZones';
import {
  calculatePredictions,
  calculateStatistics,
  comingOvulation,
  getCycleDay,
  getCyclePhase,
  openCycle,
} from './cycleAnalysis';

const cycle = (start_date: string, cycle_length: number | null, period_length = 5) =>
  makeFemaleCycle({ start_date, cycle_length, period_length });

test('statistics take the newest twelve cycles with a credible length', () => {
  const old = cycle('2024-01-01', 60);
  const usual = Array.from({ length: 11 }, (_, month) => cycle(`2025-0${(month % 9) + 1}-01`, 28));
  const newest = [cycle('2026-01-01', 34, 21), cycle('2026-02-01', 101), cycle('2026-03-01', null)];
  expect(calculateStatistics([old, ...usual, ...newest])).toEqual({
    cycle_count: 12,
    average_cycle_length: 29,
    average_period_length: 5,
    shortest_cycle: 28,
    longest_cycle: 34,
  });
});

test.each([null, undefined])('the newest cycle is open when its end is %s', (end) => {
  const newest = makeFemaleCycle({ start_date: '2026-03-29', end_date: end as null });
  const before = makeFemaleCycle({ start_date: '2026-03-01', end_date: '2026-03-28' });
  expect(openCycle([before, newest])).toBe(newest);
});

test('phases of a cycle of 28 days', () => {
  const days = [0, 5, 6, 13, 14, 16, 17, 29];
  const [menstrual, follicular, ovulation, luteal] = [
    'menstrual',
    'follicular',
    'ovulation',
    'luteal',
  ];
  expect(days.map((day) => getCyclePhase(day))).toEqual([
    ...[menstrual, menstrual, follicular, follicular],
    ...[ovulation, ovulation, luteal, luteal],
  ]);
});

test.each([
  { today: '2026-03-10', day: 10, left: 19, ovulation: '2026-03-15' },
  { today: '2026-03-16', day: 16, left: 13, ovulation: '2026-04-12' },
  { today: '2026-04-20', day: 51, left: 0, ovulation: null },
])('on $today, day $day, ovulation comes on $ovulation', ({ today, day, left, ovulation }) => {
  const now = new Date(`${today}T09:00`);
  const open = cycle('2026-03-01', null);
  const predictions = calculatePredictions(open, { average_cycle_length: 28 }, now);
  expect(predictions).toMatchObject({
    next_period_date: '2026-03-29',
    current_cycle_day: day,
    days_until_period: left,
  });
  expect(comingOvulation(predictions, now)).toBe(ovulation);
  expect(calculatePredictions(null)).not.toHaveProperty('average_cycle_length');
});

inTimeZones(() => {
  test('days count over a change of the clocks', () => {
    expect(getCycleDay({ start_date: '2026-03-20' }, new Date(2026, 3, 5, 0, 30))).toBe(17);
  });
});
