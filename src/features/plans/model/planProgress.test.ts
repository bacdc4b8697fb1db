import {
  makeAthleteAvailability,
  makePlanCompletion,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import type { CompletionStatus } from './planCompletion';
import { computePlanProgress } from './planProgress';
import type { PlannedSession, TrainingPlan } from './trainingPlan';

type Logged = CompletionStatus | null;

/** One session a day from Monday 5 January on, logged as given. */
function progressOf(
  logged: Logged[],
  {
    change = {},
    ill = '',
    attached = '2026-01-04',
    term = {},
  }: {
    change?: Partial<PlannedSession>;
    ill?: string;
    attached?: string;
    term?: Partial<TrainingPlan>;
  } = {},
) {
  const sessions = logged.map((_, index) =>
    makePlannedSession({ id: `${index}`, day_of_week: (index % 7) + 1, ...change }),
  );
  const plan = makeTrainingPlan({
    start_date: '2026-01-05',
    created_at: `${attached}T12:00:00Z`,
    ...term,
    weeks: [
      makeTrainingWeek({ week_number: 1, plannedSessions: sessions.slice(0, 7) }),
      makeTrainingWeek({ week_number: 2, plannedSessions: sessions.slice(7) }),
    ],
  });
  const completionFor = (id: string) => {
    const status = logged[Number(id)];
    return status ? makePlanCompletion({ planned_session_id: id, status }) : null;
  };
  const blocks = ill ? [makeAthleteAvailability({ starts_on: ill })] : [];
  return computePlanProgress(plan, completionFor, blocks, '2026-01-08');
}

test.each<{ logged: Logged[]; percentage: number; remaining: number }>([
  {
    logged: ['completed', 'completed', 'completed', 'partial', 'skipped', null, null, null],
    percentage: 44,
    remaining: 3,
  },
  { logged: ['partial', null, null, 'pending'], percentage: 13, remaining: 3 },
  { logged: [], percentage: 0, remaining: 0 },
])('$logged is $percentage percent', ({ logged, ...progress }) => {
  expect(progressOf(logged)).toMatchObject({ total: logged.length, excused: 0, ...progress });
});

test('half a percent rounds up', () => {
  const logged = Array.from({ length: 200 }, (_, index) => (index < 29 ? 'completed' : null));
  expect(progressOf(logged).percentage).toBe(15);
});

test('rest days count nowhere', () => {
  const rest = progressOf(['completed', null], { change: { session_type: 'recovery_rest' } });
  expect(rest).toMatchObject({ total: 0, completed: 0, remaining: 0, percentage: 0 });
});

test('illness excuses what was missed, not what was trained or is still to come', () => {
  // Ill from Tuesday on; today is Thursday.
  const logged: Logged[] = ['skipped', 'skipped', null, null, 'partial', 'skipped', null];
  expect(progressOf(logged, { ill: '2026-01-06' })).toEqual({
    total: 4,
    completed: 0,
    skipped: 1,
    partial: 1,
    excused: 3,
    remaining: 2,
    percentage: 13,
  });
});

test('nobody misses what was planned before they had the plan', () => {
  const logged: Logged[] = [null, 'completed', null, null, null];
  const progress = progressOf(logged, { attached: '2026-01-07' });
  expect(progress).toMatchObject({ total: 4, completed: 1, excused: 1, remaining: 3 });
});

test.each<{ term: Partial<TrainingPlan>; excused: number }>([
  { term: { status: 'active' }, excused: 0 },
  { term: { status: 'paused', ended_at: '2026-01-06T12:00:00Z' }, excused: 2 },
  { term: { status: 'archived', ended_at: '2026-01-07T12:00:00Z' }, excused: 1 },
  { term: { status: 'completed', ended_at: '2026-01-12T12:00:00Z' }, excused: 0 },
  { term: { status: 'draft' }, excused: 3 },
])('nobody misses what was planned while the plan didn’t run: %j', ({ term, excused }) => {
  // Today is Thursday.
  expect(progressOf([null, null, null, null, null], { term })).toMatchObject({
    excused,
    total: 5 - excused,
  });
});
