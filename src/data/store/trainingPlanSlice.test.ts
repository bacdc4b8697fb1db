import type { CompletionStatus } from '@/features/plans/model/planCompletion';
import { addDays, toDateString } from '@/shared/days';
import {
  makeAthleteAvailability,
  makePlanCompletion,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import { appStore } from './appStore';

beforeEach(() => appStore.setState(appStore.getInitialState(), true));

const inDays = (days: number) => toDateString(addDays(new Date(), days));
const weekdayOf = (day: string) => new Date(`${day}T12:00:00`).getDay() || 7;

const session = (id: string, day_of_week = 1) => makePlannedSession({ id, day_of_week });
const week = (week_number: number, ...plannedSessions: ReturnType<typeof session>[]) =>
  makeTrainingWeek({ id: `week ${week_number}`, week_number, plannedSessions });
const plan = makeTrainingPlan({
  weeks: [week(1, session('a'), session('b')), week(2, session('c'))],
});

test.each([
  { to: 'another week', weekNumber: 2, weeks: [['b'], ['c', 'a']] },
  { to: 'another day of its week', weekNumber: 1, weeks: [['b', 'a'], ['c']] },
])('a session moved to $to comes last there, and the plan waits to be sent', (given) => {
  const store = appStore.getState();
  store.setTrainingPlans([plan]);
  store.reschedulePlannedSession(plan.id, 'a', given.weekNumber, 5);
  const moved = store.getPlanById(plan.id)!;
  expect(moved.weeks!.map((each) => each.plannedSessions!.map(({ id }) => id))).toEqual(
    given.weeks,
  );
  const target = moved.weeks![given.weekNumber - 1]!;
  expect([moved.is_dirty, target.is_dirty]).toEqual([true, true]);
  expect(target.plannedSessions!.at(-1)).toEqual({
    ...session('a', 5),
    training_week_id: target.id,
    is_dirty: true,
  });
});

test.each([
  { startsIn: 1, number: 1 },
  { startsIn: 0, number: 1 },
  { startsIn: -6, number: 1 },
  { startsIn: -7, number: 2 },
  { startsIn: -14, number: undefined },
  { startsIn: -7, status: 'paused' as const, number: undefined },
])('a plan that starts in $startsIn days is in week $number', ({ startsIn, status, number }) => {
  const { getCurrentWeek } = appStore.getState();
  const running = { ...plan, start_date: inDays(startsIn), status: status ?? plan.status };
  expect(getCurrentWeek(running)?.week_number).toBe(number);
});

test.each<{ logged?: CompletionStatus; inDays: number; status: string }>([
  { inDays: -1, status: 'past' },
  { inDays: 0, status: 'today' },
  { inDays: 1, status: 'upcoming' },
  { logged: 'partial', inDays: 1, status: 'partial' },
  { logged: 'skipped', inDays: 0, status: 'skipped' },
  { logged: 'pending', inDays: 0, status: 'today' },
  { logged: 'rescheduled', inDays: -1, status: 'past' },
])('a session in $inDays days, logged as $logged, is $status', (given) => {
  const store = appStore.getState();
  const { logged } = given;
  const day = inDays(given.inDays);
  if (logged) store.addPlanCompletion(makePlanCompletion({ status: logged }));
  const { planned_session_id } = makePlanCompletion();
  expect(store.getSessionStatus(planned_session_id, day, weekdayOf(day), 1)).toBe(given.status);
});

test("progress counts the store's completions and excuses the athlete's own absence", () => {
  const store = appStore.getState();
  const monday = '2026-01-05';
  const days = [1, 2, 3, 4].map((day) => session(`day ${day}`, day));
  store.setTrainingPlans([{ ...plan, start_date: monday, weeks: [week(1, ...days)] }]);
  store.addPlanCompletion(makePlanCompletion({ planned_session_id: 'day 1' }));
  store.setAthleteAvailabilities([
    makeAthleteAvailability({ id: 'else', athlete_id: 'else', starts_on: monday }),
    makeAthleteAvailability({ starts_on: '2026-01-08' }),
  ]);
  const none = { total: 0, completed: 0, skipped: 0, partial: 0, excused: 0, percentage: 0 };
  expect(store.getPlanProgress(plan.id)).toEqual({
    ...none,
    total: 3,
    completed: 1,
    excused: 1,
    percentage: 33,
  });
  expect(store.getPlanProgress('unknown')).toEqual(none);
});
