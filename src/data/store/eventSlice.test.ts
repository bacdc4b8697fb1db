import { makeAthlete, makeEventAthlete, makeShootingSession, makeUser } from '@/testing/factories';
import { appStore } from './appStore';

const entry = makeEventAthlete({ id: 'entry' });
const another = makeEventAthlete({ id: 'another', event_id: 'another event' });

const guest = { is_guest: true };

test.each([
  { who: 'a guest', athlete: guest, left: 0 },
  { who: 'a guest who is entered elsewhere', athlete: guest, entries: [another], left: 1 },
  { who: 'a guest who has shot', athlete: guest, sessions: [makeShootingSession()], left: 1 },
  { who: "another coach's guest", athlete: { ...guest, user_id: 'petr' }, left: 1 },
  { who: 'an athlete of the squad', athlete: {}, left: 1 },
])('taking $who out of an event leaves $left athletes', (records) => {
  const { athlete, entries = [], sessions = [], left } = records;
  appStore.setState({ user: makeUser(), shootingSessions: sessions });
  const store = appStore.getState();
  store.setAthletes([makeAthlete(athlete)]);
  store.setEventAthletes([entry, ...entries]);
  store.removeEventAthlete('unknown');
  expect(appStore.getState().athletes).toHaveLength(1);
  store.removeEventAthlete('entry');
  expect(appStore.getState().athletes).toHaveLength(left);
});
