import type { CompletionStatus } from '@/features/plans/model/planCompletion';
import { lastNDayKeys, parseDate } from '@/shared/days';
import {
  makeAthlete,
  makePlanCompletion,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import { teamCompliance } from './teamCompliance';

const week = lastNDayKeys(7, parseDate('2026-01-11'));

/** Each athlete's sessions from Monday on; null is one of which nothing was logged. */
type Weeks = Record<string, (CompletionStatus | null)[]>;

function complianceOf(weeks: Weeks, today: string, athlete = {}) {
  const sessions = Object.entries(weeks).flatMap(([name, statuses]) =>
    statuses.map((status, index) => ({ id: `${name}${index}`, name, status, day: index + 1 })),
  );
  return teamCompliance(
    {
      athletes: Object.keys(weeks).map((name) =>
        makeAthlete({ id: name, firstname: name, lastname: '', ...athlete }),
      ),
      trainingPlans: Object.keys(weeks).map((name) =>
        makeTrainingPlan({
          id: name,
          athlete_id: name,
          status: 'active',
          is_template: false,
          start_date: week[0],
          end_date: null,
          weeks: [
            makeTrainingWeek({
              week_number: 1,
              plannedSessions: sessions
                .filter((session) => session.name === name)
                .map(({ id, day }) =>
                  makePlannedSession({ id, day_of_week: day, session_type: 'endurance_lsd' }),
                ),
            }),
          ],
        }),
      ),
      planCompletions: sessions.flatMap(({ id, status }) =>
        status ? makePlanCompletion({ id, planned_session_id: id, status }) : [],
      ),
      athleteAvailabilities: [],
    },
    week,
    today,
  );
}

test('names who missed days, and who did less than half', () => {
  const done = 'completed' as const;
  const { rows, average, attention } = complianceOf(
    {
      Ida: [done, done, done, done],
      Eva: [null, null, done, done],
      Jan: [null, 'partial'],
    },
    '2026-01-12',
  );
  // By name, in whichever order the squad is stored.
  expect(rows.map(({ athleteId, weeklyPercentage }) => [athleteId, weeklyPercentage])).toEqual([
    ['Eva', 50],
    ['Ida', 100],
    ['Jan', 25],
  ]);
  expect(average).toBe(58);
  expect(attention).toMatchObject([
    { athleteId: 'Eva', problem: 'missed_days', missedDays: 2 },
    { athleteId: 'Jan', problem: 'low_compliance' },
  ]);
});

test('on Monday morning nobody has failed yet', () => {
  const { rows, average, attention } = complianceOf({ Ida: [null, null] }, week[0]!);
  expect(rows).toHaveLength(1);
  expect(average).toBeNull();
  expect(attention).toEqual([]);
});

test.each([{ is_guest: true }, { archived_at: '2026-01-01' }, { is_withheld: true }])(
  'leaves out %o',
  (athlete) => {
    expect(complianceOf({ Ida: [null, null] }, '2026-01-12', athlete).rows).toEqual([]);
  },
);
