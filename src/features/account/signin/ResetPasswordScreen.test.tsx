import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react';
import { Text } from 'react-native';
import type { RootRoutes } from '@/shared/routes';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { ResetPasswordScreen } from './ResetPasswordScreen';

const Stack = createNativeStackNavigator<RootRoutes>();

async function openLink(token: string) {
  const params = { token, email: 'anna@example.org' };
  await renderInApp(
    <NavigationContainer initialState={{ routes: [{ name: 'ResetPassword', params }] }}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Login">{() => <Text>Signing in</Text>}</Stack.Screen>
        <Stack.Screen name="ForgotPassword">{() => <Text>Asking for a link</Text>}</Stack.Screen>
        <Stack.Screen name="ResetPassword" component={ResetPasswordScreen} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
}

const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
const press = (name: string | RegExp) =>
  act(async () => {
    fireEvent.click(screen.getByRole('button', { name }));
  });
const alerts = () => screen.queryAllByRole('alert').map(({ textContent }) => textContent);
const choose = async (password: string, confirmation = password) => {
  type('New Password', password);
  type('Confirm New Password', confirmation);
  await press('Set New Password');
};

beforeEach(startAnew);

test('a refused link leaves the fields, and the next try may succeed', async () => {
  await openLink('abc');
  type('Email', ' ');
  await choose('snow', 'Snow-and-1');
  expect(alerts()).toHaveLength(3);
  expect(server.requests).toEqual([]);

  type('Email', 'anna@example.org');
  server.answers['POST /auth/reset-password'] = () => new Refusal(422, { message: 'Too late' });
  await choose('Snow-and-1');
  expect(alerts()).toEqual(['Too late']);

  server.answers['POST /auth/reset-password'] = () => ({});
  await press('Set New Password');
  expect(server.requests.at(-1)?.body).toEqual({
    token: 'abc',
    email: 'anna@example.org',
    password: 'Snow-and-1',
    password_confirmation: 'Snow-and-1',
  });
  await press('Go to Login');
  await screen.findByText('Signing in');
});

test('without a token there is the way to a new link', async () => {
  await openLink('');
  await choose('Snow-and-1');
  expect(server.requests).toEqual([]);
  await press('Request New Link');
  await screen.findByText('Asking for a link');
});
