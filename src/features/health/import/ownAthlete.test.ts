import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeUser } from '@/testing/factories';
import { ownHealthAthleteId } from './ownAthlete';

test('health data go to the profile that a coach keeps as soon as there is one', () => {
  const { setUser, setAthletes, setAthleteConnections } = appStore.getState();
  setUser(makeUser({ id: 'ida', my_athlete_id: 'own' }));
  setAthletes([
    makeAthlete({ id: 'own', user_id: 'ida' }),
    makeAthlete({ id: 'coached', user_id: 'jana' }),
  ]);
  const connection = { id: 'c', athlete_id: 'coached', user_id: 'ida' };
  setAthleteConnections([{ ...connection, status: 'pending', initiated_by: 'coach' }]);
  expect(ownHealthAthleteId()).toBe('own');
  setAthleteConnections([{ ...connection, status: 'accepted', initiated_by: 'coach' }]);
  expect(ownHealthAthleteId()).toBe('coached');
});
