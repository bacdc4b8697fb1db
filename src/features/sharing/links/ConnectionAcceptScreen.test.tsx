import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import type { RootRoutes } from '@/shared/routes';
import { makeAthlete, makeDiaryEntry, makeUser } from '@/testing/factories';
import { server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { ConnectionAcceptScreen } from './ConnectionAcceptScreen';

const Stack = createNativeStackNavigator<RootRoutes>();
const navigation = createNavigationContainerRef<RootRoutes>();

const open = (token: string) =>
  renderInApp(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen
          name="ConnectionAccept"
          component={ConnectionAcceptScreen}
          initialParams={{ token }}
        />
      </Stack.Navigator>
    </NavigationContainer>,
  );

test('whoever opens a second invitation reads nothing of the first, however late that comes', async () => {
  await startAnew();
  appStore.getState().setUser(makeUser());
  let answerFirst = (_answer: object) => {};
  server.answers['GET /athlete-invite/first'] = () =>
    new Promise<object>((resolve) => {
      answerFirst = resolve;
    });
  server.answers['GET /athlete-invite/second'] = () => ({
    athlete_name: 'Ida',
    coach_name: 'Jana',
  });
  await open('first');
  await act(async () => navigation.navigate('ConnectionAccept', { token: 'second' }));
  await screen.findByText('Ida');
  await act(async () => answerFirst({ athlete_name: 'Eva', coach_name: 'Somebody' }));
  screen.getByText('Ida');
  expect(screen.queryByText('Eva')).toBeNull();
});

test('whoever has a profile hears before and after accepting where it stays', async () => {
  await startAnew();
  appStore.setState({
    user: makeUser({ my_athlete_id: 'own' }),
    isOnline: true,
    athletes: [makeAthlete({ id: 'own', firstname: 'Ida', lastname: 'Malá' })],
    areRecordsLoaded: false,
  });
  server.answers['GET /athlete-invite/link'] = () => ({ athlete_name: 'Ida', coach_name: 'Jana' });
  server.answers['POST /my-connections/accept'] = () => ({});
  await open('link');
  const diaryEntries = [makeDiaryEntry({ athlete_id: 'own' })];
  await act(async () => appStore.setState({ diaryEntries, areRecordsLoaded: true }));
  await screen.findByText(/the profile that Jana keeps. Your own profile, “Ida Malá”, keeps/);
  await act(async () => fireEvent.click(await screen.findByText('Accept Connection')));
  await screen.findByText(/stay in your own profile “Ida Malá”/);
});
