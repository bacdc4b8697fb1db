import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, screen } from '@testing-library/react';
import { i18n } from '@/i18n';
import { syncManager } from '@/server/syncManager';
import { makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { RegisterScreen } from './RegisterScreen';
import { findProblem } from './useRegistration';

afterEach(() => syncManager.destroy());

const adult = {
  name: 'Anna',
  email: 'anna@example.org',
  password: 'Snow-and-1',
  confirmPassword: 'Snow-and-1',
  birthDate: new Date(2000, 0, 1),
  parentEmail: '',
  hasParentsConsent: false,
  language: 'en',
  hasAcceptedTerms: true,
} as const;
const minor = { ...adult, parentEmail: 'eva@example.org', hasParentsConsent: true };

test.each([
  { changes: {}, message: null, fields: undefined },
  {
    changes: { name: '', email: '', password: '' },
    message: 'auth.fillAllFields',
    fields: ['name', 'email', 'password'],
  },
  {
    changes: { name: '', birthDate: null },
    message: 'auth.birthDateRequired',
    fields: ['name', 'birthDate'],
  },
  { changes: { email: 'anna@example' }, message: 'auth.invalidEmail', fields: ['email'] },
  {
    changes: { password: 'snow', confirmPassword: '' },
    message: 'auth.passwordMismatch',
    fields: ['password', 'confirmPassword'],
  },
  {
    changes: { password: 'Snow-1a', confirmPassword: 'Snow-1a' },
    message: 'auth.passwordTooShort',
    fields: ['password'],
  },
  { changes: { hasAcceptedTerms: false }, message: 'consent.termsRequired', fields: ['terms'] },
])('with $changes: $message', ({ changes, message, fields }) => {
  const problem = findProblem({ ...adult, ...changes }, false);
  expect([problem?.message ?? null, problem?.fields]).toEqual([message, fields]);
});

test.each([
  { changes: {}, message: undefined },
  { changes: { parentEmail: '' }, message: 'auth.parentEmailRequired' },
  { changes: { parentEmail: 'eva' }, message: 'auth.invalidEmail' },
  { changes: { parentEmail: 'ANNA@example.org' }, message: 'auth.parentEmailDifferent' },
  { changes: { hasParentsConsent: false }, message: 'auth.parentalConsentMissing' },
])('a minor with $changes: $message', ({ changes, message }) => {
  expect(findProblem({ ...minor, ...changes }, true)?.message).toBe(message);
});

const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
const press = (name: string | RegExp) =>
  act(async () => {
    fireEvent.click(screen.getByRole('button', { name }));
  });
const tick = (role: 'checkbox' | 'radio', name: RegExp) =>
  act(async () => {
    fireEvent.click(screen.getByRole(role, { name }));
  });
/** The wheels begin with someone of 15 years. */
async function chooseBirthDate(yearsEarlier: number) {
  await press(/^Date of Birth/);
  for (let turn = 0; turn < yearsEarlier; turn += 1) {
    fireEvent.keyDown(screen.getByTestId('birth-date-year'), { key: 'ArrowDown' });
  }
  await press('Done');
}

test('whom the date of birth makes an adult sends nothing about parents', async () => {
  await startAnew();
  await renderInApp(
    <NavigationContainer>
      <RegisterScreen />
    </NavigationContainer>,
  );
  type('Name', adult.name);
  type('Email', adult.email);
  type('Password', adult.password);
  type('Confirm Password', adult.password);
  await tick('checkbox', /Terms/);
  await chooseBirthDate(0);
  await press('Register');
  expect(screen.getByRole('alert').textContent).toMatch(/^Parent email is required/);

  type("Parent/Guardian's Email", minor.parentEmail);
  await tick('checkbox', /guardian/);
  const taken = { message: 'No', errors: { email: ['Taken'], name: ['Odd'] } };
  server.answers['POST /auth/register'] = () => new Refusal(422, taken);
  await press('Register');
  expect(screen.getByRole('alert').textContent).toBe('Taken');
  await chooseBirthDate(2);
  server.answers['POST /auth/register'] = () => ({});
  server.answers['POST /auth/login'] = () => ({ user: makeUser(), token: 'a' });
  await tick('radio', /Deutsch/);
  await press('Registrieren');
  const sent = server.requests.filter(({ call }) => call === 'POST /auth/register');
  expect(sent.map(({ body }) => body)).toEqual([
    expect.objectContaining({ parent_email: minor.parentEmail, parental_consent_given: true }),
    {
      name: adult.name,
      email: adult.email,
      password: adult.password,
      password_confirmation: adult.password,
      language: 'de',
      consents: ['terms_privacy'],
      birth_date: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    },
  ]);
  await act(() => i18n.changeLanguage('en'));
});
