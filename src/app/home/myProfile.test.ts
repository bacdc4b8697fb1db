import type { AthleteConnection } from '@/features/sharing/model/athleteConnection';
import { makeAthlete, makeUser } from '@/testing/factories';
import { myProfile } from './myProfile';

const user = makeUser({ id: '7', name: 'žofie k.', my_athlete_id: 'own' });
const accepted: AthleteConnection = {
  id: 'accepted',
  athlete_id: 'connected',
  user_id: '7',
  status: 'accepted',
  initiated_by: 'coach',
  athlete: { firstname: 'Žofie', lastname: 'Králová', coach: { name: 'Petr Sedlák' } },
};
const athletes = [makeAthlete({ id: 'connected' }), makeAthlete({ id: 'own' })];
const own = { athleteId: 'own', displayName: 'žofie k.', initial: 'Ž' };
const connected = { athleteId: 'connected', displayName: 'Žofie Králová', initial: 'Ž' };

test.each([
  { who: 'an accepted connection', connections: [accepted], profile: connected },
  {
    who: 'one whose user id the server wrote as a number',
    connections: [{ ...accepted, user_id: 7 as unknown as string }],
    profile: { ...connected, coachName: 'Petr Sedlák' },
  },
  {
    who: 'its full name',
    connections: [{ ...accepted, athlete: { full_name: 'Ž. Králová' } }],
    profile: { athleteId: 'connected', displayName: 'Ž. Králová', initial: 'Ž' },
  },
  { who: "no athlete of the coach's", connections: [{ ...accepted, user_id: '8' }], profile: own },
  {
    who: 'no open invitation',
    connections: [{ ...accepted, status: 'pending' as const }],
    profile: own,
  },
])('the user is $who', ({ connections, profile }) => {
  expect(myProfile(user, connections, athletes)).toMatchObject(profile);
});

test('a coach need not be an athlete', () => {
  expect(myProfile(makeUser(), [accepted], athletes)).toBeNull();
});

test('an athlete who is no longer on the device is nobody’s profile', () => {
  const [, mine] = athletes;
  expect(myProfile(user, [accepted], [mine!])).toMatchObject(own);
  expect(myProfile(user, [accepted], [])).toBeNull();
});

test('of several coaches, the one whose profile is marked as "me" counts', () => {
  const other = { ...accepted, id: 'other', athlete_id: 'own' };
  expect(myProfile(user, [accepted, other], athletes)?.athleteId).toBe('own');
});
