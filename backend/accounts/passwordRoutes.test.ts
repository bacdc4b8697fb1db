/** @jest-environment node */
import type { Server } from '../createServer';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { mailedLink } from '../testing/mailedLink';
import { createUser, password, signIn } from '../testing/signIn';

const newPassword = 'Snow&wind1';
const confirmed = { password: newPassword, password_confirmation: newPassword };

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  const forget = (email: string) => callApi(server, 'POST /auth/forgot-password', { email });
  const reset = (body: object) => callApi(server, 'POST /auth/reset-password', body);
  const logIn = (email: string, proof: string) =>
    callApi(server, 'POST /auth/login', { email, password: proof });

  /** What the app reads from the link. */
  async function mailedReset(email: string) {
    const { origin, pathname, searchParams } = new URL(await mailedLink(server, email));
    expect([origin, searchParams.get('email')]).toEqual([server.url, email]);
    return { token: pathname.replace('/reset-password/', ''), email, ...confirmed };
  }

  test('a forgotten password is replaced once, and all devices are signed out', async () => {
    const { email } = await createUser(server, 'Jana');
    const phone = await signIn(server, { email });
    expect((await forget('nobody@example.org')).body).toEqual({});
    expect((await forget(` ${email.toUpperCase()} `)).body).toEqual({});
    const body = await mailedReset(email);

    const other = await createUser(server, 'Petr');
    expect((await reset({ ...body, email: other.email })).body.errors.token).toHaveLength(1);
    const weak = { password: 'weak', password_confirmation: 'weak' };
    expect((await reset({ ...body, ...weak })).body.errors.password).toHaveLength(1);
    expect((await reset(body)).status).toBe(200);
    // The answer was lost.
    expect((await reset(body)).status).toBe(200);
    const another = { password: 'Other&than1', password_confirmation: 'Other&than1' };
    expect((await reset({ ...body, ...another })).status).toBe(422);
    expect((await phone.call('GET /auth/user')).status).toBe(401);
    expect((await logIn(email, password)).status).toBe(422);
    expect((await logIn(email, newPassword)).status).toBe(200);
  });

  test('a changed password ends the other sessions and older links', async () => {
    const user = await createUser(server, 'Eva');
    const [phone, tablet] = [await signIn(server, user), await signIn(server, user)];
    await forget(user.email);
    const link = await mailedReset(user.email);
    const change = (current_password: string) =>
      phone.call('PUT /auth/password', { current_password, ...confirmed });
    expect((await change('guess')).body.errors.current_password).toHaveLength(1);
    expect((await change(password)).status).toBe(200);
    // The answer was lost.
    expect((await change(password)).status).toBe(200);
    expect((await phone.call('GET /auth/user')).status).toBe(200);
    expect((await tablet.call('GET /auth/user')).status).toBe(401);
    expect((await reset(link)).status).toBe(422);

    // Back again, and the same change once more: no repetition, though it looks like one.
    const other = { password: 'Other&than1', password_confirmation: 'Other&than1' };
    const put = (body: object) => phone.call('PUT /auth/password', body);
    await put({ current_password: newPassword, ...other });
    await put({ current_password: other.password, ...confirmed });
    expect((await put({ current_password: newPassword, ...other })).status).toBe(200);
    expect((await logIn(user.email, other.password)).status).toBe(200);
  });
});
