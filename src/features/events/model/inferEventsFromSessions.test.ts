import { makeShootingSession } from '@/testing/factories';
import { inferEventsFromSessions } from './inferEventsFromSessions';

test('the sessions name their events, each once', () => {
  const sessions = [
    makeShootingSession({ id: 's1', event_id: 'race' }),
    makeShootingSession({ id: 's2', event_id: null }),
    makeShootingSession({ id: 's3', event_id: 'race' }),
  ];
  expect(inferEventsFromSessions(['s1', 's2', 's3', 'unknown'], sessions)).toEqual(['race']);
});
