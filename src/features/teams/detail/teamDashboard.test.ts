import { addDays, parseDate, toDateString } from '@/shared/days';
import {
  makeAthlete,
  makeAthleteAvailability,
  makeAthleteTeam,
  makeShootingSession,
  makeShot,
} from '@/testing/factories';
import { teamDashboard } from './teamDashboard';

const today = '2026-01-31';

interface Member {
  name: string;
  /** Before today, with the hits of ten shots. */
  sessions?: [daysAgo: number, hits: number][];
  athlete?: Parameters<typeof makeAthlete>[0];
  /** Days before today. */
  away?: [first: number, last: number];
}

function dashboardOf(members: Member[]) {
  const daysBefore = (days: number) => toDateString(addDays(parseDate(today), -days));
  const sessions = members.flatMap(({ name, sessions = [] }) =>
    sessions.map(([daysAgo, hits]) => ({ id: `${name}${daysAgo}`, name, daysAgo, hits })),
  );
  return teamDashboard(
    {
      athletes: members.map(({ name, athlete }) =>
        makeAthlete({ id: name, firstname: name, ...athlete }),
      ),
      athleteTeams: members.map(({ name }) =>
        makeAthleteTeam({ id: name, athlete_id: name, team_id: 'team' }),
      ),
      shootingSessions: sessions.map(({ id, name, daysAgo }) =>
        makeShootingSession({
          id,
          athlete_id: name,
          session_date: daysBefore(daysAgo),
        }),
      ),
      shots: sessions.flatMap(({ id, hits }) =>
        Array.from({ length: 10 }, (_, number) =>
          makeShot({
            id: `${id}-${number}`,
            shooting_session_id: id,
            ...(number >= hits && { position_x: 0 }),
          }),
        ),
      ),
      athleteAvailabilities: members.flatMap(({ name, away }) =>
        away
          ? makeAthleteAvailability({
              ...{ id: name, athlete_id: name },
              ...{ starts_on: daysBefore(away[0]), ends_on: daysBefore(away[1]) },
            })
          : [],
      ),
    },
    'team',
    today,
  );
}

test('counts the last 30 and 7 days with today, and nothing that is still to come', () => {
  const sessions: Member['sessions'] = [-1, 0, 6, 7, 29, 30].map((daysAgo) => [daysAgo, 5]);
  expect(dashboardOf([{ name: 'Ida', sessions }])).toMatchObject({
    sessionsThisMonth: 4,
    sessionsThisWeek: 2,
    shots: 40,
    hits: 20,
    activeAthletes: 1,
  });
});

test('ranks the five best members, equal ones in the order of the roster', () => {
  const hits = { Ida: 6, Eva: 9, Jan: 6, Ota: 7, Pia: 6, Ema: 6 };
  const members = Object.entries(hits).map(
    ([name, count]): Member => ({ name, sessions: [[1, count]] }),
  );
  const { leaders } = dashboardOf([...members, { name: 'Max' }]);
  expect(leaders.map(({ athlete }) => athlete.id)).toEqual(['Eva', 'Ota', 'Ida', 'Jan', 'Pia']);
  expect(leaders[0]).toMatchObject({ accuracy: 90, sessions: 1 });
});

test('names the first three who were long away or miss much', () => {
  const { alerts } = dashboardOf([
    { name: 'Ida', sessions: [[13, 6]] },
    { name: 'Back', sessions: [[20, 9]], away: [15, 1] },
    { name: 'Ill', sessions: [[20, 9]], away: [2, 0] },
    { name: 'Eva', sessions: [[20, 9]] },
    { name: 'Jan', sessions: [[3, 5]] },
    { name: 'Ota' },
    { name: 'Pia' },
  ]);
  expect(alerts.map(({ athlete, ...alert }) => [athlete.id, alert])).toEqual([
    ['Eva', { type: 'inactive', days: 20 }],
    ['Jan', { type: 'low_accuracy', accuracy: 50 }],
    ['Ota', { type: 'inactive', days: null }],
  ]);
});

test('guests and who withholds count without being named, an archived athlete not at all', () => {
  const sessions: Member['sessions'] = [[1, 5]];
  const dashboard = dashboardOf([
    { name: 'Guest', sessions, athlete: { is_guest: true } },
    { name: 'Eva', athlete: { is_withheld: true } },
    { name: 'Old', sessions, athlete: { archived_at: '2026-01-30' } },
  ]);
  expect(dashboard).toMatchObject({ shots: 10, activeAthletes: 1, leaders: [], alerts: [] });
});
