import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { useStore } from '@/data/store/useStore';
import { syncManager } from '@/server/syncManager';
import { useDialogs } from '@/shared/dialogs';
import type { RootRoutes } from '@/shared/routes';
import { makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { LoginScreen } from './LoginScreen';
import { TwoFactorChallengeScreen } from './TwoFactorChallengeScreen';

const Stack = createNativeStackNavigator<RootRoutes>();

const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
const press = (name: string) =>
  act(async () => {
    fireEvent.click(screen.getByRole('button', { name }));
  });
const alerts = () => screen.queryAllByRole('alert').map(({ textContent }) => textContent);
const refuse = (call: string, status: number, body: object) => {
  server.answers[call] = () => new Refusal(status, body);
};

afterEach(() => syncManager.destroy());

beforeEach(async () => {
  await startAnew();
  await renderInApp(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Login" component={LoginScreen} />
        <Stack.Screen name="TwoFactorChallenge" component={TwoFactorChallengeScreen} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  type('Email', 'anna@example.org');
  type('Password', 'snow');
});

test.each([
  { email: '', password: 'snow', shown: 'Please enter email and password' },
  { email: 'anna@example.org', password: '', shown: 'Please enter email and password' },
  { email: 'anna@example', password: 'snow', shown: 'Please enter a valid email address' },
])('"$email" with "$password" asks no server', async ({ email, password, shown }) => {
  type('Email', email);
  type('Password', password);
  await press('Login');
  expect(alerts()).toEqual([shown]);
  expect(server.heard('/auth')).toEqual([]);
});

test.each([
  {
    status: 422,
    body: { message: 'No', errors: { email: ['Wrong pair', 'x'] } },
    shown: 'Wrong pair',
  },
  { status: 422, body: { message: 'No', errors: { password: ['Too long'] } }, shown: 'No' },
  { status: 403, body: { message: 'No', error_code: 'TWO_FACTOR_REQUIRED' }, shown: 'No' },
  {
    status: 429,
    body: {},
    shown: 'Too many requests. Please wait 60 seconds before trying again.',
  },
])('a refusal with $status and $body shows "$shown"', async ({ status, body, shown }) => {
  refuse('POST /auth/login', status, body);
  fireEvent.keyDown(screen.getByLabelText('Password'), { key: 'Enter' });
  await screen.findByRole('alert');
  expect(alerts()).toEqual([shown]);
});

test('a code that is refused can be typed again, with the same request', async () => {
  const demand = { message: 'A code, please', two_factor_required: true, two_factor_token: 'abc' };
  refuse('POST /auth/login', 403, demand);
  await press('Login');
  await press('Verify and sign in');
  expect(alerts()).toEqual(['Enter the code from your authenticator app.']);

  refuse('POST /auth/two-factor/challenge', 422, { error_code: 'TWO_FACTOR_INVALID_CODE' });
  type('Verification code', ' 123456 ');
  await press('Verify and sign in');
  expect(alerts()).toEqual(['That code is not valid. Try again.']);
  expect(screen.getByLabelText<HTMLInputElement>('Verification code').value).toBe('');

  server.answers['POST /auth/two-factor/challenge'] = () => ({ user: makeUser(), token: 'a' });
  type('Verification code', 'ABCD-EFGH');
  await press('Verify and sign in');
  await waitFor(() => expect(useStore.getState().isAuthenticated).toBe(true));
  const codes = server.requests.filter(({ call }) => call.endsWith('/challenge'));
  expect(codes.map(({ body }) => body)).toEqual([
    { two_factor_token: 'abc', code: '123456' },
    { two_factor_token: 'abc', code: 'ABCD-EFGH' },
  ]);
});

test('while a parent has not agreed, the mail to them can be sent again', async () => {
  refuse('POST /auth/login', 403, { message: 'Wait', error_code: 'PARENTAL_CONSENT_PENDING' });
  await press('Login');
  await press('Resend Parent Email');
  expect(server.requests.at(-1)).toEqual({
    call: 'POST /auth/parental-consent/resend',
    body: { email: 'anna@example.org' },
  });
  await press('Use a different account');
  expect(screen.getByLabelText<HTMLInputElement>('Email').value).toBe('');
  expect(screen.getByLabelText<HTMLInputElement>('Password').value).toBe('');
});

test('whose parent has taken the consent back is told so, not to wait for a mail', async () => {
  const message = 'Your parent has withdrawn the consent.';
  const error_code = 'PARENTAL_CONSENT_PENDING';
  refuse('POST /auth/login', 403, { message, error_code, is_consent_withdrawn: true });
  await press('Login');
  screen.getByText(/Your parent has withdrawn the consent/);
  expect(screen.queryByText(/We sent an email/)).toBeNull();
});

test('whoever waits hears what the parent has decided, and signs in from there', async () => {
  const wait = { message: 'Wait', error_code: 'PARENTAL_CONSENT_PENDING', parent_email: 'e@x.org' };
  refuse('POST /auth/login', 403, wait);
  await press('Login');
  refuse('PUT /auth/parental-consent', 409, { message: 'A parent has agreed already.' });
  await press('Resend Parent Email');
  expect(useDialogs.getState().at(-1)?.message).toBe('A parent has agreed already.');

  server.answers['POST /auth/login'] = () => ({ user: makeUser(), token: 'a' });
  await press('Login');
  await waitFor(() => expect(useStore.getState().isAuthenticated).toBe(true));
});
