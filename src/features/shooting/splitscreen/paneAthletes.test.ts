import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeEventAthlete, makeUser } from '@/testing/factories';
import { paneAthletes } from './paneAthletes';

test('whoever is taken off the start list while being recorded stays named', () => {
  const athletes = ['eva', 'klara', 'ida'].map((id) => makeAthlete({ id }));
  const eventAthletes = ['eva', 'klara'].map((id, index) =>
    makeEventAthlete({ id, athlete_id: id, event_id: 'race', bib_number: String(9 - index) }),
  );
  appStore.setState({ user: makeUser(), athletes, eventAthletes });
  const named = (chosenId: string | null) =>
    paneAthletes(appStore.getState(), 'race', chosenId).map(({ id }) => id);
  expect(named('eva')).toEqual(['klara', 'eva']);
  expect(named('ida')).toEqual(['ida', 'klara', 'eva']);
});
