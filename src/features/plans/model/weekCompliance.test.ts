import {
  makePlanCompletion,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import type { CompletionStatus } from './planCompletion';
import { withStatus } from './planStatus';
import type { PlanStatus } from './trainingPlan';
import {
  averageCompliance,
  complianceProblem,
  computePlanCompliance,
  computeWeekCompliance,
} from './weekCompliance';

const today = '2026-01-07';
const yesterday = '2026-01-06';
type Logged = CompletionStatus | null;

function complianceOf(days: Record<string, Logged[] | null>, ill?: string) {
  const logged = new Map<string, Logged>();
  const sessions = new Map(
    Object.entries(days).map(([day, statuses]) => [
      day,
      statuses?.map((status, index) => {
        logged.set(`${day} ${index}`, status);
        return makePlannedSession({ id: `${day} ${index}` });
      }) ?? null,
    ]),
  );
  return computeWeekCompliance(
    Object.keys(days),
    (day) => sessions.get(day) ?? null,
    (id) => {
      const status = logged.get(id);
      return status ? makePlanCompletion({ status }) : null;
    },
    today,
    (day) => Boolean(ill) && day >= ill!,
  );
}

test.each<{
  day: string;
  logged: Logged[] | null;
  ill?: boolean;
  status: string;
  counts: number[];
}>([
  { day: yesterday, logged: null, status: 'none', counts: [0, 0] },
  { day: yesterday, logged: [], status: 'none', counts: [0, 0] },
  { day: today, logged: [null, 'pending'], status: 'future', counts: [0, 2] },
  { day: today, logged: [null, 'completed'], status: 'completed', counts: [1, 1] },
  { day: yesterday, logged: [null, 'skipped'], status: 'missed', counts: [0, 2] },
  { day: yesterday, logged: ['skipped', 'completed'], status: 'partial', counts: [1, 2] },
  { day: yesterday, logged: ['partial'], status: 'partial', counts: [0, 1] },
  { day: yesterday, logged: [null, 'skipped'], ill: true, status: 'excused', counts: [0, 2] },
  { day: today, logged: [null], ill: true, status: 'future', counts: [0, 1] },
])('$day with $logged, ill: $ill, is $status', ({ day, logged, ill, status, counts }) => {
  const { dailyStatus } = complianceOf({ [day]: logged }, ill ? yesterday : undefined);
  const [completedCount, totalCount] = counts;
  expect(dailyStatus).toEqual([{ date: day, status, completedCount, totalCount }]);
});

test('a week counts what was due, and half of what was partly done', () => {
  const week = complianceOf(
    { '2026-01-05': ['completed', 'partial'], [yesterday]: [null, 'partial'], [today]: [null] },
    yesterday,
  );
  expect(week).toMatchObject({
    totalCount: 3,
    credit: 2,
    percentage: 67,
    missedDays: 0,
    excusedCount: 1,
  });
});

test('rest days are no training', () => {
  const rest = makePlannedSession({ session_type: 'recovery_rest' });
  const { dailyStatus } = computeWeekCompliance(
    [yesterday],
    () => [rest],
    () => null,
    today,
  );
  expect(dailyStatus[0]).toMatchObject({ status: 'none', totalCount: 0 });
});

test.each([
  { missedDays: 2, totalCount: 12, percentage: 83, problem: 'missed_days' },
  { missedDays: 1, totalCount: 2, percentage: 25, problem: 'low_compliance' },
  { missedDays: 1, totalCount: 2, percentage: 50, problem: null },
  { missedDays: 0, totalCount: 0, percentage: 0, problem: null },
])('$missedDays missed days and $percentage % of $totalCount: $problem', (week) => {
  expect(complianceProblem(week)).toBe(week.problem);
});

test.each([
  { percentages: [49, 50], average: 50 },
  { percentages: [100, 0], average: 50 },
  // Who was ill all week, and who begins next week.
  { percentages: [null, 70, null], average: 70 },
  { percentages: [null], average: null },
])('a team with $percentages keeps to its plans by $average %', ({ percentages, average }) => {
  const weeks = percentages.map((percentage) => ({
    percentage: percentage ?? 0,
    totalCount: percentage === null ? 0 : 3,
  }));
  expect(averageCompliance(weeks)).toBe(average);
});

describe('a plan that rested from Monday to Monday, and then went on,', () => {
  const planOf = (id: string, first: string, last: string, days: number[]) => {
    const weeks = [1, 2, 3].map((week_number) => {
      const sessions = days.map((day_of_week) =>
        makePlannedSession({ id: `${id} ${week_number} ${day_of_week}`, day_of_week }),
      );
      return makeTrainingWeek({ week_number, plannedSessions: sessions });
    });
    const created_at = `${first}T08:00:00Z`;
    return makeTrainingPlan({ id, start_date: first, end_date: last, created_at, weeks });
  };
  const [left, taken] = ['2026-01-12T12:00:00Z', '2026-01-19T12:00:00Z'];
  const change = (plan: ReturnType<typeof planOf>, status: PlanStatus, time: string) => ({
    ...plan,
    ...withStatus(plan, status, time),
  });
  const base = planOf('base', '2026-01-05', '2026-01-25', [1, 4]);
  const camp = change(planOf('camp', '2026-01-12', '2026-01-18', [2]), 'archived', taken);
  const [resting, away] = [change(base, 'paused', left), change(base, 'archived', left)];
  const late = { ...base, status: 'draft' } as const;

  test.each([
    { rest: 'as paused', plans: [change(resting, 'active', taken)], missed: '' },
    { rest: 'for a camp', plans: [change(away, 'active', taken), camp], missed: '2026-01-13' },
    { rest: 'as a draft', plans: [change(late, 'active', taken)], missed: '' },
  ])('$rest, has of that week missed: "$missed"', ({ plans, missed }) => {
    const { athlete_id: athleteId } = base;
    const followed = { athleteId: athleteId!, plans, completionFor: () => null };
    const missedFrom = (first: number) => {
      const days = Array.from({ length: 7 }, (_, index) => `2026-01-${first + index}`);
      const week = computePlanCompliance(followed, days, '2026-01-21')!;
      return week.dailyStatus.filter(({ status }) => status === 'missed').map(({ date }) => date);
    };
    expect(missedFrom(12).join()).toBe(missed);
    expect(missedFrom(19)).toEqual(['2026-01-19']);
  });
});
