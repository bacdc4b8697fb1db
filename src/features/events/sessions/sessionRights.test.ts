import { useStore } from '@/data/store/useStore';
import { makeAthlete, makeEvent, makeShootingSession, makeUser } from '@/testing/factories';
import type { Event } from '../model/event';
import { sessionRights } from './sessionRights';

const jana = makeUser({ id: 'jana' });
const shared = { user_id: 'petr', is_shared: true };

test.each<{ what: string; event: Partial<Event>; by: string; athleteOf: string; may: string[] }>([
  {
    what: 'her own event',
    event: { user_id: 'jana' },
    by: 'eva',
    athleteOf: 'eva',
    may: ['change'],
  },
  {
    what: 'an event to edit, shot by her',
    event: { ...shared, shared_permission: 'edit' },
    by: 'jana',
    athleteOf: 'eva',
    may: ['change', 'delete'],
  },
  {
    what: 'an event to view, shot by her',
    event: { ...shared, shared_permission: 'view' },
    by: 'jana',
    athleteOf: 'jana',
    may: [],
  },
  {
    what: 'an event seen through her athlete',
    event: { ...shared, is_derived: true },
    by: 'petr',
    athleteOf: 'jana',
    may: ['change', 'delete'],
  },
  {
    what: 'the same, another’s athlete',
    event: { ...shared, is_derived: true },
    by: 'petr',
    athleteOf: 'petr',
    may: [],
  },
])('at $what Jana may $may', ({ event, by, athleteOf, may }) => {
  const athlete = makeAthlete({ id: 'ida', user_id: athleteOf });
  useStore.setState({ user: jana, athletes: [athlete] });
  const session = makeShootingSession({ athlete_id: 'ida', user_id: by });
  expect(sessionRights(useStore.getState(), makeEvent(event), session)).toEqual({
    canChange: may.includes('change'),
    canDelete: may.includes('delete'),
  });
});
