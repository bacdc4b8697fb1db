import { makeEvent, makeEventAthlete } from '@/testing/factories';
import { eventsForAthlete } from './eventsForAthlete';

test('an athlete has the events they are entered in or known through, newest first', () => {
  const events = [
    makeEvent({ id: 'old', event_date: '2026-01-03' }),
    makeEvent({ id: 'derived', event_date: '2026-02-01', derived_athlete_ids: ['a', 'b'] }),
    makeEvent({ id: 'of others', event_date: '2026-02-02' }),
    makeEvent({ id: 'new', event_date: '2026-03-01', derived_athlete_ids: ['a'] }),
  ];
  const entries = [
    makeEventAthlete({ id: '1', event_id: 'old', athlete_id: 'a' }),
    makeEventAthlete({ id: '2', event_id: 'new', athlete_id: 'a' }),
    makeEventAthlete({ id: '3', event_id: 'of others', athlete_id: 'b' }),
  ];
  expect(eventsForAthlete(events, entries, 'a').map(({ id }) => id)).toEqual([
    'new',
    'derived',
    'old',
  ]);
});
