import { makeAthlete, makeAthleteTeam } from '@/testing/factories';
import { findAthletes } from './findAthletes';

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
