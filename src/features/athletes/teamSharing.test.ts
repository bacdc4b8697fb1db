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
  { inTeams: ['juniors'], athlete: { is_shared: true }, names: undefined },
])('$athlete in $inTeams is seen through $names', ({ inTeams, athlete, names, permission }) => {
  const athletes = [makeAthlete({ id: 'a', user_id: '2', ...athlete })];
  const athleteTeams = inTeams.map((team_id) =>
    makeAthleteTeam({ id: team_id, athlete_id: 'a', team_id }),
  );
  const info = teamSharingInfo({ user, athletes, teams, athleteTeams }, 'a');
  expect(info?.teamNames).toEqual(names);
  expect(info?.permission).toBe(permission);
});
