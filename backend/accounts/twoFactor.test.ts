/** @jest-environment node */
import type { Server } from '../createServer';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { createUser, password, signIn } from '../testing/signIn';
import { authenticatorCode } from './authenticator';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  const device = { 'X-Device-Id': 'tablet' };
  const answer = (two_factor_token: string, code: string) =>
    callApi(server, 'POST /auth/two-factor/challenge', { two_factor_token, code }, device);

  async function switchOn(user: { email: string }) {
    const phone = await signIn(server, user);
    const { secret, recovery_codes } = (await phone.call('POST /auth/two-factor')).body;
    const code = authenticatorCode(secret);
    const confirmed = await phone.call('POST /auth/two-factor/confirm', { code });
    expect(confirmed.status).toBe(200);
    return { phone, code, secret: secret as string, recovery_codes: recovery_codes as string[] };
  }

  async function logIn({ email }: { email: string }): Promise<string> {
    const { status, body } = await callApi(server, 'POST /auth/login', { email, password });
    expect([status, body]).toMatchObject([
      403,
      { error_code: 'TWO_FACTOR_REQUIRED', two_factor_required: true },
    ]);
    return body.two_factor_token;
  }

  test('a sign-in asks for a code, and takes each once', async () => {
    const user = await createUser(server, 'Jana');
    const { phone, code, secret, recovery_codes } = await switchOn(user);
    const token = await logIn(user);
    // The one that switched it on.
    const used = await answer(token, code);
    expect([used.status, used.body.error_code]).toEqual([422, 'TWO_FACTOR_INVALID_CODE']);
    const next = authenticatorCode(secret, Date.now() + 30_000);
    const { body } = await answer(token, `${next.slice(0, 3)} ${next.slice(3)}`);
    expect(body.user.id).toBe(user.id);

    const recovery = recovery_codes[0]!.toLowerCase();
    const later = await logIn(user);
    expect((await answer(later, recovery)).status).toBe(200);
    // The answer was lost.
    const repeated = (await answer(later, recovery)).body;
    const headers = { Authorization: `Bearer ${repeated.token}` };
    expect((await callApi(server, 'GET /auth/user', undefined, headers)).status).toBe(200);
    const elsewhere = { two_factor_token: await logIn(user), code: recovery };
    const again = await callApi(server, 'POST /auth/two-factor/challenge', elsewhere);
    expect(again.body.error_code).toBe('TWO_FACTOR_INVALID_CODE');
    const status = (await phone.call('GET /auth/two-factor')).body;
    expect(status).toEqual({ enabled: true, recovery_codes_remaining: 9 });

    const stored = await server.database.selectFrom('two_factor').select('secret').execute();
    expect(JSON.stringify(stored)).not.toContain(secret);
  });

  test('a server with another key lets in whoever has a recovery code', async () => {
    const user = await createUser(server, 'Iva');
    const { secret, recovery_codes } = await switchOn(user);
    const [token, next] = [await logIn(user), authenticatorCode(secret, Date.now() + 30_000)];
    const other = await database.startServer({
      secretKey: 'set after the first member came'.repeat(2),
    });
    const answerOther = (code: string) =>
      callApi(other, 'POST /auth/two-factor/challenge', { two_factor_token: token, code }, device);
    expect((await answerOther(next)).body.error_code).toBe('TWO_FACTOR_INVALID_CODE');
    expect((await answerOther(recovery_codes[0]!)).status).toBe(200);
    // Once the first key is back, all is as before.
    expect((await answer(await logIn(user), next)).status).toBe(200);
  });

  test('wrong codes count across sign-ins', async () => {
    const user = await createUser(server, 'Petr');
    const { recovery_codes } = await switchOn(user);
    for (const token of [await logIn(user), await logIn(user)]) {
      for (const code of ['000', 'AAAA-BBBB']) await answer(token, code);
    }
    const token = await logIn(user);
    expect((await answer(token, 'x')).body.error_code).toBe('TWO_FACTOR_INVALID_CODE');
    const { status, body } = await answer(token, recovery_codes[0]!);
    expect([status, body.error_code]).toEqual([422, 'TWO_FACTOR_TOO_MANY_ATTEMPTS']);
    expect((await answer('guess', '000000')).body.error_code).toBe('TWO_FACTOR_CHALLENGE_EXPIRED');
  });

  test('whoever finds an unlocked phone needs the password to switch it on', async () => {
    const phone = await signIn(server, await createUser(server, 'Ida'));
    const created_at = new Date(Date.now() - 3_600_000).toISOString();
    await server.database.updateTable('sessions').set({ created_at }).execute();
    const begin = (body?: object) => phone.call('POST /auth/two-factor', body);
    for (const body of [undefined, { password: 'guess' }]) {
      expect((await begin(body)).body.errors.password).toHaveLength(1);
    }
    expect((await begin({ password })).body.recovery_codes).toHaveLength(10);
  });

  test('it is set up, renewed and switched off by whoever knows the password', async () => {
    const user = await createUser(server, 'Eva');
    const phone = await signIn(server, user);
    const confirm = (code: string) => phone.call('POST /auth/two-factor/confirm', { code });
    expect((await confirm('123456')).body.error_code).toBe('TWO_FACTOR_SETUP_EXPIRED');
    const { secret } = (await phone.call('POST /auth/two-factor')).body;
    const wrong = authenticatorCode(secret, Date.now() + 3_600_000);
    expect((await confirm(wrong)).body.error_code).toBe('TWO_FACTOR_INVALID_CODE');
    // Not confirmed, it asks for nothing yet.
    const tablet = await signIn(server, user);
    expect((await tablet.call('GET /auth/two-factor')).body.enabled).toBe(false);
    await confirm(authenticatorCode(secret));
    expect((await phone.call('POST /auth/two-factor')).status).toBe(422);

    const renew = (proof: string) =>
      phone.call('POST /auth/two-factor/recovery-codes', { password: proof });
    expect((await renew('guess')).body.errors.password).toHaveLength(1);
    expect((await renew(password)).body.recovery_codes).toHaveLength(10);
    expect((await phone.call('DELETE /auth/two-factor', { password: 'guess' })).status).toBe(422);
    expect((await phone.call('DELETE /auth/two-factor', { password })).status).toBe(200);
    expect((await signIn(server, user)).token).toBeTruthy();
  });
});
