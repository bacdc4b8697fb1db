import { makeEvent, makeEventAthlete } from '@/testing/factories';
import { rosterAthleteIdsForEvent } from './rosterAthleteIdsForEvent';

test('who is entered and also seen through the event counts once', () => {
  const event = makeEvent({ id: 'race', derived_athlete_ids: ['jana', 'ida'] });
  const entries = [
    makeEventAthlete({ id: '1', event_id: 'race', athlete_id: 'petr' }),
    makeEventAthlete({ id: '2', event_id: 'other', athlete_id: 'eva' }),
    makeEventAthlete({ id: '3', event_id: 'race', athlete_id: 'ida' }),
  ];
  expect(rosterAthleteIdsForEvent(event, entries)).toEqual(['petr', 'ida', 'jana']);
});
