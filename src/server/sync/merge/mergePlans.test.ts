import { makePlannedSession, makeTrainingPlan, makeTrainingWeek } from '@/testing/factories';
import { withUnsentParts } from './mergePlans';

const nothingDeleted = { weekIds: new Set(), sessionIds: new Set() };

/** The sessions of each week. */
type Weeks = { [weekId: string]: string[] };

function planOf(weeks: Weeks) {
  return makeTrainingPlan({
    weeks: Object.entries(weeks).map(([id, sessions]) =>
      makeTrainingWeek({
        id,
        synced_at: null,
        plannedSessions: sessions.map((session) =>
          makePlannedSession({ id: session, synced_at: null }),
        ),
      }),
    ),
    is_dirty: true,
  });
}

test.each<{ name: string; here: Weeks; merged: Weeks }>([
  {
    name: 'a session that is new here is kept in its week',
    here: { base: ['run', 'ski'] },
    merged: { base: ['run', 'ski'] },
  },
  {
    name: 'one that was moved here stands once',
    here: { base: [], build: ['run'] },
    merged: { base: ['run'], build: [] },
  },
  {
    name: 'also when its new week is unknown to the server',
    here: { base: [], build: [], own: ['run', 'ski'] },
    merged: { base: ['run'], build: [], own: ['ski'] },
  },
])('$name', ({ here, merged }) => {
  const fromServer = planOf({ base: ['run'], ...('build' in here && { build: [] }) });
  const { weeks = [] } = withUnsentParts(planOf(here), fromServer, nothingDeleted);
  const sessions = weeks.map(({ id, plannedSessions = [] }) => [
    id,
    plannedSessions.map((s) => s.id),
  ]);
  expect(Object.fromEntries(sessions)).toEqual(merged);
});
