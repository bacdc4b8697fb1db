import { makePlannedSession, makeTrainingPlan, makeTrainingWeek } from '@/testing/factories';
import { todaysSessions } from './todaysSessions';

// From Monday 5 January on, with a session on Tuesday.
const planWith = (id: string, sort_order: number) =>
  makeTrainingPlan({
    id,
    weeks: [
      makeTrainingWeek({
        plannedSessions: [makePlannedSession({ id, sort_order, day_of_week: 2 })],
      }),
    ],
  });
const plans = [planWith('later', 2), planWith('first', 1)];

test.each([
  { day: 'the day before the plan', today: '2026-01-04', ids: undefined },
  { day: 'a day of rest', today: '2026-01-05', ids: [] },
  { day: 'a day with sessions of two plans', today: '2026-01-06', ids: ['first', 'later'] },
  { day: 'a day after the last week', today: '2026-01-13', ids: undefined },
])('on $day there is $ids', ({ today, ids }) => {
  expect(todaysSessions(plans, today)?.map(({ session }) => session.id)).toEqual(ids);
});

test('a paused plan has nothing for today', () => {
  const paused = plans.map((plan) => ({ ...plan, status: 'paused' as const }));
  expect(todaysSessions(paused, '2026-01-06')).toBeNull();
});
