import { fireEvent, screen } from '@testing-library/react';
import { Refusal, server, startAnew } from '@/server/auth/fakeServer';
import { renderInApp } from '@/testing/render';
import { SignInPage } from './SignInPage';

test.each([
  { status: 422, body: { errors: { email: ['Wrong pair'] } }, shown: 'Wrong pair' },
  { status: 422, body: { errors: { password: ['Too short'] } }, shown: 'Too short' },
  { status: 403, body: { message: 'Closed account' }, shown: 'Closed account' },
  { status: 429, body: {}, shown: 'Too many requests. Please wait a moment and try again.' },
])('a refusal with $status shows "$shown"', async ({ status, body, shown }) => {
  await startAnew();
  server.answers['POST /auth/login'] = () => new Refusal(status, body);
  await renderInApp(<SignInPage />);
  fireEvent.change(screen.getByLabelText('Password'), { target: { value: 'snow' } });
  fireEvent.keyDown(screen.getByLabelText('Password'), { key: 'Enter' });
  expect((await screen.findByRole('alert')).textContent).toBe(shown);
});
