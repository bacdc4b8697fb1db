import { makeAthlete, makeEventAthlete } from '@/testing/factories';
import { useStore } from './useStore';

const entry = makeEventAthlete({ id: 'entry' });
const another = makeEventAthlete({ id: 'another', event_id: 'another event' });

test.each([
  { who: 'a guest', is_guest: true, entries: [entry], left: 0 },
  { who: 'a guest who is entered elsewhere', is_guest: true, entries: [entry, another], left: 1 },
  { who: 'an athlete of the squad', is_guest: false, entries: [entry], left: 1 },
])('taking $who out of an event leaves $left athletes', ({ is_guest, entries, left }) => {
  const store = useStore.getState();
  store.setAthletes([makeAthlete({ is_guest })]);
  store.setEventAthletes(entries);
  store.removeEventAthlete('unknown');
  expect(useStore.getState().athletes).toHaveLength(1);
  store.removeEventAthlete('entry');
  expect(useStore.getState().athletes).toHaveLength(left);
});
