import { makeAthlete, makeAthleteTeam, makeTeam, makeUser } from '@/testing/factories';
import { athletePermissionsIn, mayShareAthlete } from './athletePermissions';

const coach = makeUser();
const own = makeAthlete();
const foreign = { user_id: 'somebody else' };
const sharedTeam = (id: string, shared_permission: 'view' | 'edit' | null) =>
  makeTeam({ id, is_shared: true, shared_permission });
const connection = (status: 'pending' | 'accepted') => ({
  id: 'connection',
  athlete_id: own.id,
  status,
  initiated_by: 'coach' as const,
});

test.each([
  { user: 'the owner', athlete: {}, has: true },
  { user: 'the owner of a connected athlete', athlete: { has_account: true }, has: false },
  { user: 'the owner after the athlete left', athlete: { has_full_access: false }, has: false },
  {
    user: 'an editor',
    athlete: { ...foreign, is_shared: true, shared_permission: 'edit' },
    has: false,
  },
  { user: 'the connected athlete', athlete: foreign, connected: true, has: true },
] as const)('$user has full access: $has', ({ athlete, connected = false, has }) => {
  const records = {
    user: coach,
    athletes: [makeAthlete(athlete)],
    athleteConnections: connected ? [connection('accepted')] : [],
    teams: [],
    athleteTeams: [],
  };
  expect(athletePermissionsIn(records, own.id).hasFullAccess).toBe(has);
});

test.each([
  { facts: 'the owner', athlete: {}, may: 'edit', permission: null },
  {
    facts: 'an owner whose id is a number in the record',
    user: makeUser({ id: '7' }),
    athlete: { user_id: 7 as unknown as string },
    may: 'edit',
    permission: null,
  },
  { facts: 'nobody signed in', user: null, athlete: {}, may: 'nothing', permission: null },
  { facts: 'no share', athlete: foreign, may: 'nothing', permission: null },
  {
    facts: 'an accepted connection to an athlete who is not here',
    athlete: null,
    connections: [connection('accepted')],
    may: 'edit',
    permission: null,
  },
  {
    facts: 'a connection not yet accepted',
    athlete: foreign,
    connections: [connection('pending')],
    may: 'nothing',
    permission: null,
  },
  {
    facts: 'a direct share to view, though a team grants more',
    athlete: { ...foreign, is_shared: true, shared_permission: 'view' as const },
    teams: [sharedTeam('a', 'edit')],
    may: 'view',
    permission: 'view',
  },
  {
    facts: 'a direct share without a permission',
    athlete: { ...foreign, is_shared: true },
    teams: [sharedTeam('a', 'edit')],
    may: 'nothing',
    permission: null,
  },
  {
    facts: 'two shared teams',
    athlete: foreign,
    teams: [sharedTeam('a', 'view'), sharedTeam('b', 'edit')],
    may: 'edit',
    permission: 'edit',
  },
  {
    facts: 'a shared team without a permission',
    athlete: foreign,
    teams: [sharedTeam('a', null)],
    may: 'view',
    permission: 'view',
  },
  {
    facts: 'a team that is not shared',
    athlete: foreign,
    teams: [makeTeam({ id: 'a' })],
    may: 'nothing',
    permission: null,
  },
])('$facts: $may', ({ user = coach, athlete, connections = [], teams = [], may, permission }) => {
  const permissions = athletePermissionsIn(
    {
      user,
      athletes: athlete ? [makeAthlete(athlete)] : [],
      athleteConnections: connections,
      teams,
      athleteTeams: teams.map(({ id }) => makeAthleteTeam({ id: `in ${id}`, team_id: id })),
    },
    own.id,
  );
  expect(permissions).toMatchObject({
    canEdit: may === 'edit',
    canView: may !== 'nothing',
    effectivePermission: permission,
  });
});

test('an athlete is passed on by editors with a share of their own, and by no others', () => {
  const records = {
    user: coach,
    athletes: [makeAthlete({ ...foreign, is_shared: true, shared_permission: 'edit' })],
    athleteConnections: [],
    teams: [sharedTeam('team', 'edit')],
    athleteTeams: [makeAthleteTeam({ team_id: 'team' })],
  };
  const share = { id: 'share', athlete_id: own.id, shared_with_user_id: coach.id };
  const sharing = (permission: 'view' | 'edit') => [{ ...share, permission }];
  expect(mayShareAthlete({ ...records, athleteShares: [] }, own.id)).toBe(false);
  expect(mayShareAthlete({ ...records, athleteShares: sharing('view') }, own.id)).toBe(false);
  expect(mayShareAthlete({ ...records, athleteShares: sharing('edit') }, own.id)).toBe(true);
});
