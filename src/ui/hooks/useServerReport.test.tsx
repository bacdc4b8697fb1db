import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act } from '@testing-library/react';
import { useStore } from '@/data/store/useStore';
import { renderInApp } from '@/testing/render';
import { useServerReport } from './useServerReport';

type Routes = { Statistics: undefined; Entry: undefined };
const Stack = createNativeStackNavigator<Routes>();
const navigation = createNavigationContainerRef<Routes>();

let answer: () => Promise<{ data: number }>;
let shown: ReturnType<typeof useServerReport<number>>;
const ask = jest.fn(() => answer());

function Statistics() {
  shown = useServerReport({ key: 'ida', ask });
  return null;
}

const answerWith = (data: number) => {
  answer = async () => ({ data });
};
const refuseWith = (status?: number) => {
  answer = async () => {
    throw { status, message: 'no' };
  };
};
const online = (isOnline: boolean) => act(async () => useStore.getState().setIsOnline(isOnline));
const synchronised = (at: string) => act(async () => useStore.getState().setChangedBySyncAt(at));

test('figures follow what happens elsewhere, and stay in sight meanwhile', async () => {
  answerWith(-12);
  await renderInApp(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Statistics" component={Statistics} />
        <Stack.Screen name="Entry">{() => null}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  expect(shown).toEqual({ data: -12, isLoading: false });

  await act(async () => navigation.navigate('Entry'));
  answerWith(-60);
  await synchronised('10:00');
  expect(ask).toHaveBeenCalledTimes(1);
  let arrive = () => {};
  answer = () =>
    new Promise((resolve) => {
      arrive = () => resolve({ data: -60 });
    });
  await act(async () => navigation.goBack());
  expect(shown).toEqual({ data: -12, isLoading: false });
  await act(async () => arrive());
  expect(shown.data).toBe(-60);

  refuseWith();
  await synchronised('10:01');
  expect(shown).toMatchObject({ data: -60, error: {}, isLoading: false });
  await online(false);
  answerWith(-50);
  await online(true);
  expect(shown).toEqual({ data: -50, isLoading: false });

  refuseWith(403);
  await synchronised('10:02');
  expect(shown).toMatchObject({ data: undefined, error: { status: 403 } });
});
