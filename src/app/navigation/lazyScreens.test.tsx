/*
 * Checks that a lazy screen recovers from a failed import and keeps its component across mounts.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { renderInApp } from '@/testing/render';
import { lazyScreens } from './lazyScreens';

const Stack = createNativeStackNavigator();

test('a screen that could not be loaded is loaded when tried again, and then stays', async () => {
  // The first call rejects; later ones fall through to the module.
  const importModule = jest
    .fn(async () => ({ AthleteDetailScreen: () => <Text>Klára</Text> }))
    .mockRejectedValueOnce(new Error('No network'));
  const { AthleteDetail } = lazyScreens({ AthleteDetail: importModule });
  const openScreen = () =>
    renderInApp(
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen name="AthleteDetail" component={AthleteDetail} />
        </Stack.Navigator>
      </NavigationContainer>,
    );

  const { unmount } = await openScreen();
  // Trying again awaits several promises in turn, hence the async `act`.
  await act(async () => fireEvent.click(screen.getByText('Try Again')));
  expect(screen.getByText('Klára')).toBeTruthy();

  // The loaded component belongs to `AthleteDetail`, not to the mounted tree, so the second mount
  // imports nothing: one failure and one success make two calls.
  unmount();
  await openScreen();
  expect(screen.getByText('Klára')).toBeTruthy();
  expect(importModule).toHaveBeenCalledTimes(2);
});
