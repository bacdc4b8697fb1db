/*
 * Runs the real athlete form inside a small navigator and checks what reaches storage, the app
 * store and the current route. openForm puts an athlete into both stores, mounts the screens and
 * returns probes for the route, while type, press and weights do the repeated steps. Each test
 * starts from a fresh fake server, no open dialogs and a signed-in user. The dialog host is
 * mounted next to the navigator, so questions and errors can be read and answered like any other
 * element.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { Text } from 'react-native';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { useDialogs } from '@/shared/dialogs';
import type { AthletesRoutes } from '@/shared/routes';
import { makeAthlete, makeFitnessMetric, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { DialogHost } from '@/ui/components/DialogHost';
import type { Athlete } from '../model/athlete';
import { AthleteFormScreen } from './AthleteFormScreen';

const Stack = createNativeStackNavigator<AthletesRoutes>();
const klara = makeAthlete();

beforeEach(async () => {
  await startAnew();
  // The second argument replaces the state instead of merging into it, so no dialog of an earlier
  // test stays open.
  useDialogs.setState([], true);
  appStore.setState({ areRecordsLoaded: true, user: makeUser() });
});
// Several tests spy on storage. Without this, a mocked write could leak into the next test.
afterEach(() => jest.restoreAllMocks());

/**
 * Without an athlete the form opens for a new one, directly above the list. With one, the detail
 * screen is put in between, so that going back has a screen to land on that differs from the
 * first.
 */
async function openForm(athlete?: Athlete) {
  // The athlete goes into storage and into the app store, because the tests read the saved result
  // from the first and change the open form's data through either.
  if (athlete) {
    await storage.addAthlete(athlete);
    appStore.getState().addAthlete(athlete);
  }
  const navigation = createNavigationContainerRef<AthletesRoutes>();
  await renderInApp(
    <>
      <NavigationContainer ref={navigation}>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="AthletesList">{() => <Text>Roster</Text>}</Stack.Screen>
          <Stack.Screen name="AthleteDetail">{() => <Text>Athlete</Text>}</Stack.Screen>
          <Stack.Screen name="AthleteForm" component={AthleteFormScreen} />
        </Stack.Navigator>
      </NavigationContainer>
      <DialogHost />
    </>,
  );
  // Undefined for a new athlete, which the form takes as a request to add one.
  const params = athlete && { athleteId: athlete.id };
  if (params) act(() => navigation.navigate('AthleteDetail', params));
  act(() => navigation.navigate('AthleteForm', params));
  // A function rather than a value, so that each call reads the route as it is at that moment.
  const route = () => navigation.getCurrentRoute()?.name;
  return { route, isOpen: () => route() === 'AthleteForm' };
}

/**
 * Sets the whole value in one change, so an earlier text in the field is replaced, not extended.
 */
const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
/**
 * The async act lets promises started by the click settle as far as they can before the test goes
 * on.
 */
const press = (name: string) =>
  act(async () => {
    fireEvent.click(screen.getByRole('button', { name }));
  });
/**
 * Pairs of athlete and value, so one comparison shows both how many measurements were stored and
 * whose they are.
 */
const weights = async () =>
  (await storage.getFitnessMetrics()).map(({ athlete_id, value }) => [athlete_id, value]);

// Also covers what the form cleans up: the decimal comma in 72,5 becomes 72.5, and the link that
// was added but left empty is stored as null.
test('a new athlete is stored with a first measurement of the weight', async () => {
  const form = await openForm();
  type('First name', 'Ida');
  type('Last name', 'Berg');
  type('Weight (kg)', '72,5');
  await press('+ Add link');
  // Targets are tapped in shooting order, yet stored by position. Target 3 is tapped first, so the
  // third number is 1; target 1 comes second, so the first number is 2. The whole row becomes 2,
  // 4, 1, 5, 3. Both stances use the same labels, and index 0 picks prone because it is rendered
  // first.
  for (const place of [3, 1, 5, 2, 4]) {
    fireEvent.click(screen.getAllByLabelText(`Target ${place}: no order set`)[0]!);
  }
  await press('Save');
  await waitFor(() => expect(form.isOpen()).toBe(false));
  const [stored] = await storage.getAthletes();
  expect(stored).toMatchObject({
    firstname: 'Ida',
    user_id: makeUser().id,
    weight: 72.5,
    links: null,
    target_order: { prone: [2, 4, 1, 5, 3], standing: null },
  });
  // The app store must hold the very same row as storage, or the list would show something else
  // than what was saved.
  expect(appStore.getState().athletes).toEqual([stored]);
  expect(await weights()).toEqual([[stored!.id, 72.5]]);
});

test('a size that the server would refuse is told at its field', async () => {
  const form = await openForm(makeAthlete({ tshirt_size: 'M' }));
  // One character more than the field allows. The message has to appear while typing, before any
  // save.
  type('T-shirt size', 'M'.repeat(101));
  expect(screen.getByText('At most 100 characters')).toBeTruthy();
  await press('Save');
  expect(form.isOpen()).toBe(true);
  expect(await storage.getAthletes()).toMatchObject([{ tshirt_size: 'M' }]);
});

// Only the phone was touched here. The save must therefore write the phone, trimmed from ' 123 '
// to '123', on top of the email that arrived in the meantime, and leave user_id alone.
test('an edit keeps the owner and what others changed meanwhile', async () => {
  const shared = makeAthlete({ user_id: 'owner', is_shared: true, shared_permission: 'edit' });
  const form = await openForm(shared);
  type('Phone', ' 123 ');

  // is_dirty is false here on purpose: the true expected at the end can then only come from the
  // save itself.
  const fromServer = { phone: '999', email: 'klara@example.org', is_dirty: false };
  await act(() => storage.updateAthlete(shared.id, fromServer));
  // An incoming change must not overwrite what the user has already typed.
  expect(screen.getByLabelText<HTMLInputElement>('Phone').value).toBe(' 123 ');

  await press('Save');
  await waitFor(() => expect(form.isOpen()).toBe(false));
  const [stored] = await storage.getAthletes();
  expect(stored).toMatchObject({
    user_id: 'owner',
    phone: '123',
    email: 'klara@example.org',
    is_dirty: true,
  });
});

test('a colleague weighs only athletes whose weights are shared', async () => {
  appStore.getState().updateConsent('health_data', true);
  // This measurement is put into the app store only. It fills the field with 70, yet storage lists
  // nothing but the 71 that the form saves.
  appStore.getState().addFitnessMetric(makeFitnessMetric({ metric_type: 'weight', value: 70 }));
  const shared = makeAthlete({ user_id: 'owner', is_shared: true, shared_permission: 'edit' });
  const form = await openForm(shared);
  expect(screen.queryByLabelText('Weight (kg)')).toBeNull();
  // The permission arrives while the form is open, and the weight field has to appear without
  // reopening it.
  await act(() =>
    storage.updateAthlete(shared.id, { health_sharing_settings: { share_weight: true } }),
  );
  expect(screen.getByLabelText<HTMLInputElement>('Weight (kg)').value).toBe('70');
  type('Weight (kg)', '71');
  await press('Save');
  await waitFor(() => expect(form.isOpen()).toBe(false));
  expect(await weights()).toEqual([[shared.id, 71]]);
});

test('a second try after a failed save adds no second athlete', async () => {
  const form = await openForm();
  type('First name', 'Ida');
  type('Last name', 'Berg');
  type('Weight (kg)', '60');
  // Fails the first write only; later calls reach the real storage again.
  jest.spyOn(storage, 'change').mockRejectedValueOnce(new Error('Disk full'));
  await press('Save');
  await screen.findByText('Failed to save');
  await press('OK');
  // The name changes between the two tries, so the test also shows that the second save takes the
  // current text. One athlete named Berger and one weight of 60 must remain.
  type('Last name', 'Berger');
  await press('Save');
  await waitFor(() => expect(form.isOpen()).toBe(false));
  const athletes = await storage.getAthletes();
  expect(athletes.map(({ lastname }) => lastname)).toEqual(['Berger']);
  expect(await weights()).toEqual([[athletes[0]!.id, 60]]);
});

// Each case takes away one condition for saving after the form has been opened and edited. The
// check therefore has to happen at the moment of saving, not just when the form opens.
test.each([
  { reason: 'First name and last name are required', prepare: () => type('Last name', '') },
  {
    reason: 'You do not have permission to edit this data',
    prepare: () =>
      appStore.getState().updateAthlete(klara.id, {
        user_id: 'owner',
        is_shared: true,
        shared_permission: 'view',
      }),
  },
  { reason: 'Athlete not found', prepare: () => appStore.getState().deleteAthlete(klara.id) },
  {
    reason: 'Your session has expired. Please log in again.',
    prepare: () => appStore.setState({ user: null }),
  },
])('nothing is written: $reason', async ({ reason, prepare }) => {
  const form = await openForm(klara);
  type('First name', 'Eva');
  act(prepare);
  await press('Save');
  expect(screen.getByText(reason)).toBeTruthy();
  expect(form.isOpen()).toBe(true);
  // The cases change the form or the app store, not storage. So the stored row is still there even
  // where the athlete was deleted from the app store, and its old first name proves that 'Eva' was
  // not written.
  expect((await storage.getAthletes())[0]).toMatchObject({ firstname: klara.firstname });
});

test('who left out a name goes on in its field', async () => {
  await openForm(klara);
  type('Last name', '');
  // Listens for the event instead of asking which element has the focus afterwards, as the dialog
  // may hold it by then.
  const takesFocus = jest.fn();
  screen.getByLabelText('Last name').addEventListener('focus', takesFocus);
  await press('Save');
  // The dialog that tells why gives the focus back to whoever had it.
  expect(takesFocus).toHaveBeenCalled();
});

test('leaving asks only while something would be lost', async () => {
  const form = await openForm(klara);
  type('First name', 'Eva');
  await press('Go Back');
  await press('Stay');
  expect(form.isOpen()).toBe(true);
  expect(screen.getByLabelText<HTMLInputElement>('First name').value).toBe('Eva');

  // Typing the original name again leaves nothing to lose, so Go Back must now leave at once. What
  // counts is the difference from the stored values, not whether a field was touched.
  type('First name', klara.firstname);
  await press('Go Back');
  expect(form.isOpen()).toBe(false);
});

test('the changes can be given up', async () => {
  const form = await openForm(klara);
  type('First name', 'Eva');
  await press('Go Back');
  await press('Discard Changes');
  expect(form.isOpen()).toBe(false);
  expect((await storage.getAthletes())[0]).toMatchObject({ firstname: klara.firstname });
});

// The form is left while its write is still pending. If the finished save then went back once
// more, it would close the detail screen and show the list.
test('a save that ends after the user has left closes no other screen', async () => {
  const form = await openForm(klara);
  type('Phone', '1');
  let finish = () => {};
  // A write that stays open until finish is called, which lets the test decide when the save ends.
  const writing = new Promise<void>((resolve) => {
    finish = resolve;
  });
  jest.spyOn(storage, 'change').mockReturnValueOnce(writing);
  await press('Save');
  await press('Go Back');
  expect(form.route()).toBe('AthleteDetail');
  await act(async () => finish());
  expect(form.route()).toBe('AthleteDetail');
});

// Starts at March 31, 2001. One step up on the month wheel gives February, and the year wheel
// moves to 1999. February 1999 has 28 days, so day 31 has to become 28.
test('a birth date is chosen on three wheels', async () => {
  const form = await openForm(makeAthlete({ birth_date: '2001-03-31' }));
  await press('Date of birth, March 31, 2001');
  fireEvent.keyDown(screen.getByTestId('birth-date-month'), { key: 'ArrowUp' });
  // A finger has let go of the years, and they have not come to rest yet.
  const years = screen.getByTestId('birth-date-year').lastElementChild!;
  // The years run backwards from the current one in rows 44 high, so the offset is the number of
  // years back times 44. In 2026 that is 27 rows, or 1188.
  years.scrollTop = 44 * (new Date().getFullYear() - 1999);
  fireEvent.scroll(years);
  // Pressed straight after the scroll event, so the year must be taken from where the wheel stands
  // now.
  await press('Done');
  await press('Save');
  await waitFor(() => expect(form.isOpen()).toBe(false));
  expect((await storage.getAthletes())[0]).toMatchObject({ birth_date: '1999-02-28' });
});
