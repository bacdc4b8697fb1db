import { makeTrainingPlan, makeTrainingWeek } from '@/testing/factories';
import { planPosition } from './planPosition';
import { convertToWeekData } from './weekData';

const weeks = [1, 2].map((week_number) => makeTrainingWeek({ week_number }));

test.each([
  { start_date: '2026-01-11', week: 1, day: 0 },
  { start_date: '2026-01-10', week: 1, day: 1 },
  { start_date: '2026-01-03', week: 2, day: 8 },
  { start_date: '2025-12-20', week: 4, day: 14 },
  { start_date: null, week: 1, day: 0 },
])('on 10 January a plan from $start_date is in week $week, day $day', ({ start_date, ...at }) => {
  const plan = makeTrainingPlan({ start_date, weeks });
  expect(planPosition(plan, '2026-01-10')).toEqual(at);
});

test('a week that begins on a Wednesday has its Monday five days later', () => {
  const days: [string, number][] = [];
  convertToWeekData(makeTrainingWeek(), '2026-01-07', (day, sessions) => {
    days.push([day, sessions.length]);
    return 'past';
  });
  expect(days).toEqual([
    ['2026-01-12', 0],
    ['2026-01-13', 0],
    ['2026-01-07', 0],
    ['2026-01-08', 0],
    ['2026-01-09', 0],
    ['2026-01-10', 1],
    ['2026-01-11', 0],
  ]);
});
