/*
 * Renders the cycle screen and the temperature history in a real navigator to check who gets to
 * see the data. `open` resets the dialogs and the store, stores an athlete with a cycle and a
 * reading, and starts on the wanted screen with another one beneath it. The tests then look at the
 * dialogs, the visible text and the stored cycle length, which tells whether opening the screen
 * wrote anything.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, screen, waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { answerDialog, useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeBbtReading, makeFemaleCycle, makeUser } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { FemaleCycleScreen } from './FemaleCycleScreen';
import { BbtHistoryScreen } from './history/BbtHistoryScreen';

const Stack = createNativeStackNavigator<Record<'Before' | 'Cycle' | 'Temperatures', object>>();
const Before = () => 'The screen before';
/**
 * `open` doesn't set an id either, so the route and the stored athlete both have the factory's
 * default one.
 */
const params = { athleteId: makeAthlete().id };

async function open(
  name: 'Cycle' | 'Temperatures',
  { hasConsent = true, ...athlete }: Partial<Athlete> & { hasConsent?: boolean },
) {
  // What an earlier test left is replaced first. Consent and user have to follow the reset of the
  // store, which would wipe them.
  useDialogs.setState([], true);
  appStore.setState(appStore.getInitialState(), true);
  appStore.getState().updateConsent('cycle_data', hasConsent);
  appStore.setState({ user: makeUser(), areRecordsLoaded: true });
  await storage.setAthletes([makeAthlete({ gender: 'female', ...athlete })]);
  await storage.setFemaleCycles([makeFemaleCycle({ cycle_length: 35, is_dirty: false })]);
  await storage.setFemaleCycleBbt([makeBbtReading()]);
  // Index 1 puts the tested screen on top of "Before", so there is something to go back to.
  const state = { index: 1, routes: [{ name: 'Before' }, { name, params }] };
  await renderInApp(
    <NavigationContainer initialState={state}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Before" component={Before} />
        <Stack.Screen name="Cycle" component={FemaleCycleScreen} />
        <Stack.Screen name="Temperatures" component={BbtHistoryScreen} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
}

/**
 * The seeded length is 35. If it is still there, nothing was repaired; null means that the repair
 * has run.
 */
const lengthOf = async () => (await storage.getFemaleCycles())[0]!.cycle_length;

// Each case changes one thing about an athlete who would otherwise have access: gender, consent,
// owner or account.
test.each([
  { who: 'a man', athlete: { gender: 'male' as const }, reads: /female athletes only/ },
  { who: 'her without consent', athlete: { hasConsent: false }, reads: /grant cycle data consent/ },
  { who: 'a coach', athlete: { user_id: 'somebody else' }, reads: /requires explicit consent/ },
  {
    who: 'the owner of a profile with an account',
    athlete: { has_account: true },
    reads: /requires explicit consent/,
  },
])('$who reads once why there is no cycle, is led back, and changes nothing', async (of) => {
  await open('Cycle', of.athlete);
  // Taking the rest apart proves that the reason is given once: `others` has to be empty.
  const [dialog, ...others] = useDialogs.getState();
  expect([dialog!.message, others]).toEqual([expect.stringMatching(of.reads), []]);
  expect(screen.queryByText('Your cycle data is private')).toBeNull();
  await act(async () => answerDialog(dialog!, dialog!.buttons[0]!));
  await screen.findByText('The screen before');
  // Checked after going back, so a late write or a second dialog would show up here as well.
  expect([await lengthOf(), useDialogs.getState()]).toEqual([35, []]);
});

test('opened by her, lengths that can’t be are mended', async () => {
  await open('Cycle', {});
  await screen.findByText('Your cycle data is private');
  // The repair isn't awaited by the screen's first text, hence the wait for the stored value.
  await waitFor(async () => expect(await lengthOf()).toBeNull());
  expect(useDialogs.getState()).toEqual([]);
});

test('nobody else reads her temperatures', async () => {
  await open('Temperatures', { user_id: 'somebody else' });
  await screen.findByText('Access restricted');
  expect(screen.queryByText(/°C/)).toBeNull();
});
