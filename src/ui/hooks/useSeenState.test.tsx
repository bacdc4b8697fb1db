import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeShot } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { useSeenState } from './useSeenState';

type Routes = { Event: undefined; Recorder: undefined };
const Stack = createNativeStackNavigator<Routes>();
const navigation = createNavigationContainerRef<Routes>();
const drawn: number[] = [];

function EventScreen() {
  drawn.push(useSeenState((state) => state.shots.length));
  return null;
}

test('a covered screen does not follow each shot, and is up to date when it is seen again', async () => {
  const shoot = (count: number) =>
    act(async () => appStore.setState({ shots: Array(count).fill(makeShot()) }));
  await renderInApp(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Event" component={EventScreen} />
        <Stack.Screen name="Recorder">{() => null}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await shoot(1);
  expect(drawn.at(-1)).toBe(1);
  await act(async () => navigation.navigate('Recorder'));
  const before = drawn.length;
  await shoot(2);
  await shoot(3);
  expect(drawn).toHaveLength(before);
  await act(async () => navigation.goBack());
  expect(drawn.at(-1)).toBe(3);
});
