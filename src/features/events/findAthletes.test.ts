import { makeAthlete, makeAthleteTeam, makeTeam } from '@/testing/factories';
import { findAthletes, teamsOfAthletes } from './findAthletes';

const jana = makeAthlete({ id: 'jana', firstname: 'Jana', lastname: 'Nováková' });
const ida = makeAthlete({ id: 'ida', firstname: 'Ida', lastname: 'Novotná' });
const juniors = [makeAthleteTeam({ athlete_id: 'ida', team_id: 'juniors' })];

test.each([
  { search: 'novak', teamId: null, found: ['jana'] },
  { search: 'jana nov', teamId: null, found: ['jana'] },
  { search: 'Ida ', teamId: null, found: ['ida'] },
  { search: 'nov', teamId: 'juniors', found: ['ida'] },
])('"$search" finds $found', ({ search, teamId, found }) => {
  const athletes = findAthletes([jana, ida], juniors, { search, teamId });
  expect(athletes.map(({ id }) => id)).toEqual(found);
});

test('the teams of those who can be found stand by name', () => {
  const teams = ['seniors', 'juniors', 'empty'].map((id) => makeTeam({ id, name: id }));
  const members = [...juniors, makeAthleteTeam({ athlete_id: 'jana', team_id: 'seniors' })];
  const offered = teamsOfAthletes(teams, members, [jana, ida]);
  expect(offered.map(({ id }) => id)).toEqual(['juniors', 'seniors']);
});
