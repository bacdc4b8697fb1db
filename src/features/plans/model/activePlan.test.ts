import {
  makePlanCompletion,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import {
  selectActivePlan,
  selectPlannedSessionsForDate,
  selectPlanOfDay,
  selectTodaysSessions,
} from './activePlan';

const { athlete_id } = makeTrainingPlan();
const today = '2026-01-10';
const plan = (id: string, start_date: string | null, end_date: string | null = null) =>
  makeTrainingPlan({ id, start_date, end_date });

const running = plan('running', '2026-01-05', '2026-01-10');
const startedBefore = plan('started before', '2025-12-29');
const upcoming = plan('upcoming', '2026-01-12');
const upcomingLater = plan('upcoming later', '2026-01-19');
const ended = plan('ended', '2025-12-22', '2026-01-09');
const endedBefore = plan('ended before', '2025-12-01', '2026-01-09');
const undated = plan('undated', null);
const madeLater = { ...running, id: 'made later', created_at: '2026-01-11T00:00:00Z' };

test.each([
  { rule: 'a single one, whatever its days', plans: [undated], active: 'undated' },
  { rule: 'the one that runs', plans: [ended, upcoming, running], active: 'running' },
  { rule: 'the last to start', plans: [startedBefore, running], active: 'running' },
  { rule: 'the next to start', plans: [ended, upcomingLater, upcoming], active: 'upcoming' },
  { rule: 'the last that ran', plans: [undated, endedBefore, ended], active: 'ended' },
  { rule: 'the last made', plans: [running, madeLater], active: 'made later' },
  { rule: 'the smaller id', plans: [running, { ...running, id: 'a' }], active: 'a' },
  { rule: 'no paused one', plans: [{ ...running, status: 'paused' as const }] },
  { rule: 'no template', plans: [{ ...running, is_template: true }] },
  { rule: "nobody else's", plans: [{ ...running, athlete_id: 'somebody else' }] },
])('the active plan is $rule', ({ plans, active }) => {
  expect(selectActivePlan(plans, athlete_id!, today)?.id).toBe(active);
});

// Starts on a Wednesday: the Monday of its first week comes five days later.
const monday = makePlannedSession({ id: 'monday', day_of_week: 1 });
const wednesday = makePlannedSession({ id: 'wednesday', day_of_week: 3, sort_order: 2 });
const alsoWednesday = makePlannedSession({ id: 'also wednesday', day_of_week: 3, sort_order: 1 });
const sunday = makePlannedSession({ id: 'sunday', day_of_week: 7 });
const fromWednesday = makeTrainingPlan({
  start_date: '2026-01-07',
  end_date: '2026-01-13',
  weeks: [
    makeTrainingWeek({ week_number: 2, plannedSessions: [sunday] }),
    makeTrainingWeek({ week_number: 1, plannedSessions: [monday, wednesday, alsoWednesday] }),
  ],
});

test.each([
  ['2026-01-05', []],
  ['2026-01-07', ['wednesday', 'also wednesday']],
  ['2026-01-11', []],
  ['2026-01-12', ['monday']],
  ['2026-01-14', []],
  ['2026-01-18', ['sunday']],
  ['2026-01-25', []],
])('the sessions of %s are %j', (day, ids) => {
  const sessions = selectPlannedSessionsForDate([fromWednesday], athlete_id!, day);
  expect(sessions.map((session) => session.id)).toEqual(ids);
});

test("today's sessions come in the plan's order, late in the evening too", () => {
  const sessions = selectTodaysSessions([fromWednesday], athlete_id!, new Date(2026, 0, 7, 23, 59));
  expect(sessions).toEqual([alsoWednesday, wednesday]);
});

describe('a plan given anew on Thursday, from Monday on,', () => {
  const withSessions = (id: string, changes = {}) =>
    makeTrainingPlan({
      ...{ id, start_date: '2026-01-05', end_date: '2026-01-11', ...changes },
      weeks: [
        makeTrainingWeek({
          plannedSessions: [3, 4, 5].map((day_of_week) =>
            makePlannedSession({ id: `${id} ${day_of_week}`, day_of_week }),
          ),
        }),
      ],
    });
  const thursday = '2026-01-08T12:00:00Z';
  const plans = [
    withSessions('new', { created_at: thursday }),
    withSessions('old', { status: 'archived', updated_at: thursday }),
    withSessions('never begun', { status: 'draft', updated_at: thursday }),
  ];

  test.each([
    { day: '2026-01-07', logged: '', counted: 'old' },
    { day: '2026-01-07', logged: 'new 3', counted: 'new' },
    { day: '2026-01-08', logged: '', counted: 'new' },
    { day: '2026-01-08', logged: 'old 4', counted: 'old' },
    // The new one's sessions are still to come that day.
    { day: '2026-01-08', today: '2026-01-08', logged: 'old 4', counted: 'new' },
    { day: '2026-01-07', today: '2026-01-08', logged: '', counted: 'old' },
    { day: '2026-01-09', logged: 'old 5', counted: 'new' },
  ])('leaves $day, with "$logged" logged, to the $counted one', (given) => {
    const { day, today = '2026-01-10', logged, counted } = given;
    const completionFor = (id: string) => (id === logged ? makePlanCompletion() : null);
    expect(selectPlanOfDay(plans, athlete_id!, day, today, completionFor)?.id).toBe(counted);
  });
});

describe('a plan that ended on Thursday without a new one', () => {
  const sessions = [3, 4, 5].map((day_of_week) =>
    makePlannedSession({ id: `old ${day_of_week}`, day_of_week }),
  );
  const old = makeTrainingPlan({
    ...{ id: 'old', status: 'completed', updated_at: '2026-01-08T12:00:00Z' },
    ...{ start_date: '2026-01-05', end_date: '2026-01-11' },
    weeks: [makeTrainingWeek({ plannedSessions: sessions })],
  });

  test.each([
    { day: '2026-01-07', logged: '', counts: true },
    { day: '2026-01-08', logged: 'old 4', counts: true },
    { day: '2026-01-08', logged: '', counts: false },
    { day: '2026-01-09', logged: 'old 5', counts: false },
  ])('counts on $day, with "$logged" logged: $counts', ({ day, logged, counts }) => {
    const completionFor = (id: string) => (id === logged ? makePlanCompletion() : null);
    for (const plans of [[old], [old, upcoming]]) {
      const plan = selectPlanOfDay(plans, athlete_id!, day, today, completionFor);
      expect(plan?.id === 'old').toBe(counts);
    }
  });
});
