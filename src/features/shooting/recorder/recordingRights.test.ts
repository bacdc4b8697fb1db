import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeEventAthlete, makeUser } from '@/testing/factories';
import { offeredAthletes } from './recordingRights';

test('archived athletes are offered nowhere, guests only at their event', () => {
  const athletes = [
    makeAthlete({ id: 'petr', firstname: 'Petr' }),
    makeAthlete({ id: 'guest', firstname: 'Ida', is_guest: true }),
    makeAthlete({ id: 'archived', archived_at: '2026-01-01' }),
  ];
  const eventAthletes = athletes.map(({ id }) =>
    makeEventAthlete({ id: `entry ${id}`, athlete_id: id, event_id: 'race' }),
  );
  appStore.setState({ user: makeUser(), athletes, eventAthletes });
  const offered = (eventId: string | null) =>
    offeredAthletes(appStore.getState(), eventId).map(({ id }) => id);
  expect(offered(null)).toEqual(['petr']);
  expect(offered('race')).toEqual(['guest', 'petr']);
});
