/*
 * Checks which root screen each link opens, signed out and signed in, and that logs keep tokens to
 * themselves. Paths go through the real `linkingConfig`, so the app's own rules, the library's
 * parser and the check of the sign-in state all take part.
 */
import { logger } from '@/shared/logger';
import { linkingConfig, syncDeepLinkEnvironment } from './linking';

/**
 * Gives the last root route as `[name]` or `[name, params]`, and undefined for a refused link.
 * Screens nested in `Main` are not compared.
 */
const open = (path: string, isAuthenticated: boolean) => {
  // The environment is a variable of the module, so it must be set before each path is resolved.
  syncDeepLinkEnvironment({ isAuthenticated });
  const state = linkingConfig.getStateFromPath!(path, linkingConfig.config as never);
  const route = state?.routes.at(-1);
  return route && [route.name, ...(route.params ? [route.params] : [])];
};

/**
 * 36 characters cut to 32, the shortest share token allowed; `slice(1)` leaves 31, one too few.
 */
const hex = 'aB3'.repeat(12).slice(0, 32);
/**
 * 64 characters, some beyond hexadecimal, so this passes as an invitation but not as a share
 * token.
 */
const invitation = 'kZ9x'.repeat(16);
/**
 * A version 4 UUID: turning `-41` into `-11` spoils the version digit, and the link is refused.
 */
const athlete = '3f2504e0-4f89-41d3-9a0c-0305e82c3301';

test.each<[path: string, signedOut: unknown, signedIn: unknown]>([
  [`share/${hex}`, ['ShareRedeem', { token: hex }], ['ShareRedeem', { token: hex }]],
  [`//share//${hex}?from=mail`, ['ShareRedeem', { token: hex }], ['ShareRedeem', { token: hex }]],
  [`share/${hex.slice(1)}`, undefined, undefined],
  [`share/${hex.slice(1)}g`, undefined, undefined],
  [`connect/${invitation}`, ['ConnectionAccept', { token: invitation }], expect.anything()],
  [`invite/${hex}`, ['ConnectionAccept', { token: hex }], expect.anything()],
  [`invite/${invitation.slice(1)}-`, undefined, undefined],
  [
    'reset-password/abc?email=a%40b',
    ['ResetPassword', { token: 'abc', email: 'a@b' }],
    ['ResetPassword', { token: 'abc', email: 'a@b' }],
  ],
  [
    'auth/reset-password?token=abc',
    ['ResetPassword', { token: 'abc', email: '' }],
    expect.anything(),
  ],
  // A damaged address must not take the app down.
  ['reset-password/abc?email=%E0%A4%A', ['ResetPassword', expect.anything()], expect.anything()],
  ['reset-password', ['Login'], undefined],
  ['verify-email', ['Login'], ['Main']],
  ['email/verify', ['Login'], ['Main']],
  [`athletes/${athlete}/connection-request`, ['Login'], ['Main']],
  [`athletes/${athlete.replace('-41', '-11')}/connection-request`, undefined, undefined],
  ['main', undefined, ['Main']],
  ['shot-detection', undefined, ['Main']],
  ['login', ['Login'], undefined],
  ['register', ['Register'], undefined],
  ['forgot-password', ['ForgotPassword'], undefined],
  ['onboarding', undefined, undefined],
  ['nowhere/at/all', undefined, undefined],
  ['', undefined, undefined],
])('the link "%s" opens %j signed out, %j signed in', (path, signedOut, signedIn) => {
  expect(open(path, false)).toEqual(signedOut);
  expect(open(path, true)).toEqual(signedIn);
});

test('no log tells a token', () => {
  const told = ['debug', 'info', 'warn', 'error'].map((level) =>
    jest.spyOn(logger, level as 'warn').mockImplementation(() => {}),
  );
  for (const path of [`share/${hex}`, 'share/secret', 'reset-password/secret?email=secret'])
    open(path, false);
  const texts = JSON.stringify(told.flatMap(({ mock }) => mock.calls));
  // Proves that the spies caught something; without it the next check would pass on silence.
  expect(texts).toContain('reset-password');
  expect(texts).not.toMatch(new RegExp(`secret|${hex}`));
});
