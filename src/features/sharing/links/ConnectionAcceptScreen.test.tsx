import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, screen } from '@testing-library/react';
import type { RootRoutes } from '@/app/shared/routes';
import { appStore } from '@/data/store/appStore';
import { server, startAnew } from '@/server/auth/fakeServer';
import { makeUser } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { ConnectionAcceptScreen } from './ConnectionAcceptScreen';

const Stack = createNativeStackNavigator<RootRoutes>();
const navigation = createNavigationContainerRef<RootRoutes>();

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
  await renderInApp(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen
          name="ConnectionAccept"
          component={ConnectionAcceptScreen}
          initialParams={{ token: 'first' }}
        />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(async () => navigation.navigate('ConnectionAccept', { token: 'second' }));
  await screen.findByText('Ida');
  await act(async () => answerFirst({ athlete_name: 'Eva', coach_name: 'Somebody' }));
  screen.getByText('Ida');
  expect(screen.queryByText('Eva')).toBeNull();
});
