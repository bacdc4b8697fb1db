import { makeAthlete, makeAthleteTeam, makeTeam, makeUser } from '@/testing/factories';
import { teamSharingInfo } from './teamSharing';

const user = makeUser({ id: '1' });
const shared = { user_id: '2', is_shared: true };
const teams = [
  makeTeam({ id: 'seniors', name: 'Seniors', ...shared, shared_permission: 'view' }),
  makeTeam({ id: 'juniors', name: 'Juniors', ...shared, shared_permission: 'edit' }),
  makeTeam({ id: 'own', name: 'Own', user_id: '1' }),
];

test.each([
  { inTeams: ['juniors', 'seniors', 'own'], names: ['Seniors', 'Juniors'], permission: 'edit' },
  { inTeams: ['seniors'], names: ['Seniors'], permission: 'view' },
  { inTeams: ['own'], names: undefined },
  { inTeams: ['seniors'], athlete: { user_id: '1' }, names: undefined },
  { inTeams: ['juniors'], sharedWith: '1', names: undefined },
  { inTeams: ['juniors'], sharedWith: '3', names: ['Juniors'], permission: 'edit' },
])('$athlete in $inTeams, shared with $sharedWith, is seen through $names', (each) => {
  const { inTeams, athlete, sharedWith, names, permission } = each;
  const athletes = [makeAthlete({ id: 'a', user_id: '2', is_shared: true, ...athlete })];
  const share = { id: 'share', athlete_id: 'a', permission: 'view' as const };
  const athleteShares = sharedWith ? [{ ...share, shared_with_user_id: sharedWith }] : [];
  const athleteTeams = inTeams.map((team_id) =>
    makeAthleteTeam({ id: team_id, athlete_id: 'a', team_id }),
  );
  const info = teamSharingInfo({ user, athletes, athleteShares, teams, athleteTeams }, 'a');
  expect(info?.teamNames).toEqual(names);
  expect(info?.permission).toBe(permission);
});
