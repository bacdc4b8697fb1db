import { appStore } from '@/data/store/appStore';
import {
  makeAthlete,
  makeEvent,
  makeEventAthlete,
  makeShootingSession,
  makeUser,
} from '@/testing/factories';
import type { Event } from '../model/event';
import { sessionRights } from './sessionRights';

const jana = makeUser({ id: 'jana' });
const shared = { user_id: 'petr', is_shared: true };

interface Case {
  what: string;
  event: Partial<Event>;
  by: string;
  athleteOf: string;
  hasLeft?: boolean;
  may: string[];
}

test.each<Case>([
  {
    what: 'her own event',
    event: { user_id: 'jana' },
    by: 'eva',
    athleteOf: 'eva',
    may: ['change'],
  },
  {
    what: 'the same, when the athlete has left the start list',
    event: { user_id: 'jana' },
    by: 'jana',
    athleteOf: 'eva',
    hasLeft: true,
    may: ['delete'],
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
])('at $what Jana may $may', ({ event: fields, by, athleteOf, hasLeft, may }) => {
  const athlete = makeAthlete({ id: 'ida', user_id: athleteOf });
  const event = makeEvent(fields);
  const entries = hasLeft ? [] : [makeEventAthlete({ athlete_id: 'ida' })];
  appStore.setState({ user: jana, athletes: [athlete], events: [event], eventAthletes: entries });
  const session = makeShootingSession({ athlete_id: 'ida', user_id: by });
  expect(sessionRights(appStore.getState(), event, session)).toEqual({
    canChange: may.includes('change'),
    canDelete: may.includes('delete'),
  });
});
