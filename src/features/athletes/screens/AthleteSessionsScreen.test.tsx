/*
 * Checks the list of an athlete's sessions: the figures in each row, the filters, deleting, and
 * what someone with view-only access gets to see. The fixtures are one race and one training
 * session with a shot each, shared by all tests. open fills the app store and mounts the screen,
 * while rows reads the visible list through the accessibility labels. Storage holds the sessions
 * as well, so that a deletion can be checked there.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen, within } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { useDialogs } from '@/shared/dialogs';
import type { AthletesRoutes } from '@/shared/routes';
import {
  makeAthlete,
  makeEvent,
  makeShootingSession,
  makeShot,
  makeUser,
} from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { DialogHost } from '@/ui/components/DialogHost';
import { AthleteSessionsScreen } from './AthleteSessionsScreen';

const Stack = createNativeStackNavigator<AthletesRoutes>();
const klara = makeAthlete();
const race = makeEvent({ name: 'City Race', location: 'Oslo', event_date: '2026-01-12' });
/**
 * The two differ in type and in stance, so either filter alone can tell them apart.
 */
const sessions = [
  makeShootingSession({ id: 'race', type: 'race', event_id: race.id, stance: 'standing' }),
  makeShootingSession({ id: 'training', stance: 'prone' }),
];
// Inside the standing hit mark, outside of the prone one.
const shots = sessions.map(({ id }) =>
  makeShot({ id, shooting_session_id: id, position_x: 80, position_y: 50, stance: null }),
);

beforeEach(async () => {
  await startAnew();
  // Replaces the whole state, so no question from an earlier test is still open.
  useDialogs.setState([], true);
  await storage.setShootingSessions(sessions);
});
afterEach(() => jest.restoreAllMocks());

/**
 * The route always carries klara's id, so an athlete passed in must keep it, as the view-only test
 * does by spreading klara.
 */
async function open(athlete = klara) {
  const records = { athletes: [athlete], events: [race], shootingSessions: sessions, shots };
  // Offline, so the screen starts no sync when it gains focus and the records stay as they are set
  // here.
  appStore.setState({ areRecordsLoaded: true, isOnline: false, user: makeUser(), ...records });
  await renderInApp(
    <>
      <NavigationContainer>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen
            name="AthleteSessions"
            component={AthleteSessionsScreen}
            initialParams={{ athleteId: klara.id }}
          />
        </Stack.Navigator>
      </NavigationContainer>
      <DialogHost />
    </>,
  );
}

/**
 * The label must begin with a single word followed by 'session', which leaves out the delete
 * buttons: 'Delete Race session' has a word too many.
 */
const rows = () =>
  screen
    .queryAllByRole('button', { name: /^\w+ session, / })
    .map((row) => row.getAttribute('aria-label'));
/**
 * The shot has no stance of its own, so the session's counts. At the same spot it is a miss here
 * in prone and a hit in the standing race, hence 0% against 100%.
 */
const trainingRow = /^Training session, 1 miss, 1 shot, 0%, Prone, Jan 10/;
const press = (element: HTMLElement) => act(async () => void fireEvent.click(element));

test('each session shows its figures, and the filters narrow the list', async () => {
  await open();
  expect(rows()).toEqual([
    expect.stringMatching(/^Race session, 0 misses, 1 shot, 100%, Standing, Jan 10.*City Race/),
    expect.stringMatching(trainingRow),
  ]);
  screen.getByText(/^City Race · Oslo · .*12/);
  await press(screen.getByRole('tab', { name: 'Prone' }));
  expect(rows()).toEqual([expect.stringMatching(trainingRow)]);
  // The Prone filter is still on. Both must match, and the only race was shot standing, so nothing
  // is left.
  await press(screen.getByRole('tab', { name: 'Race' }));
  screen.getByText('No results found');
});

test('a session goes after a question, and stays when the device could not delete it', async () => {
  await open();
  // Opens the question from the race's row and confirms it. The search for Delete is limited to
  // the dialog, since the rows have delete buttons too.
  const remove = async () => {
    await press(screen.getByRole('button', { name: /^Delete Race session, Jan 10/ }));
    const question = screen.getByRole('dialog', { name: 'Confirm Delete' });
    await press(within(question).getByRole('button', { name: 'Delete' }));
  };
  // Fails once, so the second round of the same steps reaches the real storage.
  jest.spyOn(storage, 'deleteShootingSession').mockRejectedValueOnce(new Error('disk full'));
  await remove();
  expect(rows()).toHaveLength(2);
  // The error has to be closed before the next try.
  await press(within(screen.getByRole('dialog', { name: 'Error' })).getByRole('button'));

  await remove();
  expect(rows()).toEqual([expect.stringMatching(trainingRow)]);
  // The row must be gone from the device as well, not just from the screen.
  expect((await storage.getShootingSessions()).map(({ id }) => id)).toEqual(['training']);
});

test('who may only look can neither add nor delete', async () => {
  await open({ ...klara, user_id: 'owner', is_shared: true, shared_permission: 'view' });
  expect(rows()).toHaveLength(2);
  // No session has this type, so the empty state appears. It is the second place, after the
  // header, that could offer New Shooting.
  await press(screen.getByRole('tab', { name: 'Zeroing' }));
  screen.getByText('No results found');
  expect(screen.queryByRole('button', { name: /New Shooting|Delete/ })).toBeNull();
});
