import { act, fireEvent, screen } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { EmailVerificationScreen } from './EmailVerificationScreen';

const user = makeUser({ email_verified: false });
const returnToApp = () =>
  act(async () => {
    fireEvent(window, new Event('pagehide'));
    fireEvent(window, new Event('pageshow'));
  });
const resend = () =>
  act(async () => {
    fireEvent.click(screen.getByRole('button', { name: 'Resend Email' }));
  });

beforeEach(async () => {
  await startAnew();
  useStore.getState().setAuthenticatedUser(user);
  await renderInApp(<EmailVerificationScreen />);
});

test('only a plain yes of the server counts, and nothing else of its answer', async () => {
  expect(server.requests).toEqual([]);
  const answers = [{}, { user: { email_verified: 'true' } }, { user: { email_verified: 1 } }];
  for (const answer of answers) {
    server.answers['GET /auth/user'] = () => answer;
    await returnToApp();
    expect(useStore.getState().user).toEqual(user);
  }
  server.answers['GET /auth/user'] = () => ({ user: { email_verified: true, name: 'Older' } });
  await returnToApp();
  expect(useStore.getState().user).toEqual({ ...user, email_verified: true });
  expect(await storage.getUser()).toEqual({ ...user, email_verified: true });
});

test('a mail that never left is told at once, until another one is on its way', async () => {
  const alert = () => screen.queryByRole('alert')?.textContent;
  const failed = { user: { email_verified: false, is_verification_missing: true } };
  server.answers['GET /auth/user'] = () => failed;
  await returnToApp();
  expect(alert()).toMatch('could not be sent');
  await resend();
  expect(alert()).toBeUndefined();
  server.answers['GET /auth/user'] = () => ({ user: { email_verified: false } });
  await returnToApp();
  expect(useStore.getState().user).toEqual(user);
});

test('a late answer says nothing about who signed in meanwhile', async () => {
  const next = makeUser({ id: 'petr', email_verified: false });
  server.answers['GET /auth/user'] = () => {
    useStore.getState().setAuthenticatedUser(next);
    return { user: { email_verified: true } };
  };
  await returnToApp();
  expect(useStore.getState().user).toEqual(next);
});

test('the mail can be sent again, and a refusal says how long to wait', async () => {
  await resend();
  expect(screen.getByRole('status').textContent).toBe('Verification email sent! Check your inbox.');
  server.answers['POST /email/resend'] = () => new Refusal(429);
  await resend();
  expect(screen.queryByRole('status')).toBeNull();
  expect(screen.getByRole('alert').textContent).toMatch('wait 60 seconds');
});
