import { inTimeZones } from '@/testing/inTimeZones';
import {
  isNotFutureDate,
  isValidHeight,
  isValidWeight,
  validateEmail,
  validatePassword,
} from './validators';

test.each([
  { email: 'anna.berg+ski@mail.example.org', error: null },
  { email: '..a..@b.cz', error: null },
  { email: '  ', error: 'auth.fieldRequired' },
  { email: ' anna@example.org', error: 'auth.invalidEmail' },
  { email: 'anna@example', error: 'auth.invalidEmail' },
  { email: 'anna@example..org', error: 'auth.invalidEmail' },
  { email: 'anna@-example.org', error: 'auth.invalidEmail' },
  { email: 'änne@example.org', error: 'auth.invalidEmail' },
])('the address "$email": $error', ({ email, error }) => {
  expect(validateEmail(email)).toEqual({ isValid: !error, error });
});

test.each([
  { password: '        ', error: 'auth.fieldRequired' },
  { password: 'Snow-1a', error: 'auth.passwordTooShort' },
  { password: 'snow-and-1', error: 'auth.passwordWeak' },
  { password: 'Snowand1~', error: 'auth.passwordWeak' },
  { password: 'Šnow-and-1', error: 'auth.passwordWeak' },
  { password: 'Snow-and-1', error: null },
])('the password "$password": $error', ({ password, error }) => {
  expect(validatePassword(password)).toEqual({ isValid: !error, error });
});

test('the bounds of weight and height belong to them, and either may be missing', () => {
  const weights = [undefined, 19.9, 20, 200, 200.1, NaN];
  expect(weights.map((kg) => isValidWeight(kg))).toEqual([true, false, true, true, false, false]);
  const heights = [null, 49.9, 50, 250, 250.1];
  expect(heights.map((cm) => isValidHeight(cm))).toEqual([true, false, true, true, false]);
});

inTimeZones(() => {
  test.each([
    { date: null, isAccepted: true },
    { date: '2026-02-14', isAccepted: true },
    { date: '2026-02-15', isAccepted: false },
    { date: 'soon', isAccepted: false },
  ])('on 14 February $date is not in the future: $isAccepted', ({ date, isAccepted }) => {
    for (const hour of [0, 23]) {
      expect(isNotFutureDate(date, new Date(2026, 1, 14, hour, 30))).toBe(isAccepted);
    }
  });
});
