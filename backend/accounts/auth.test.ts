/** @jest-environment node */
import type { Server } from '../createServer';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { moveClock } from '../testing/moveClock';
import { createUser, password, signIn } from '../testing/signIn';
import { changePreferences, createAccount } from './users';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer({ trustedProxies: 'loopback' });
  });

  const logIn = (email: string, password: string, device = 'phone') =>
    callApi(server, 'POST /auth/login', { email, password }, { 'X-Device-Id': device });
  const withToken = (route: string, token: string) =>
    callApi(server, route, undefined, { Authorization: `Bearer ${token}` });

  test('a device signs in, once more, and out', async () => {
    const { email, id } = await createUser(server, 'Jana', ['terms_privacy']);
    const first = (await logIn(`  ${email.toUpperCase()}`, 'snow and wind')).body;
    expect(first.user).toMatchObject({ id, email, name: 'Jana', my_athlete_id: null });
    expect(first.user).not.toHaveProperty('password_hash');
    const tablet = (await logIn(email, 'snow and wind', 'tablet')).body;
    const second = (await logIn(email, 'snow and wind')).body;
    expect((await withToken('GET /auth/user', first.token)).status).toBe(401);
    expect((await withToken('GET /auth/user', tablet.token)).body.user.id).toBe(id);

    const { consents, has_required_consents } = (
      await withToken('GET /consent/status', second.token)
    ).body;
    expect(has_required_consents).toBe(true);
    expect(consents.health_data).toMatchObject({ granted: false, requires_update: false });

    // The answer may be lost: then the device asks again.
    expect((await withToken('POST /auth/logout', second.token)).status).toBe(204);
    expect((await withToken('POST /auth/logout', second.token)).status).toBe(204);
    expect((await withToken('GET /auth/user', second.token)).status).toBe(401);
  });

  test('until the address is confirmed, the server names the sender of its mail', async () => {
    const smtpUrl = 'smtp://mail.example';
    const mailing = await database.startServer({ smtpUrl, publicUrl: 'https://club.example' });
    const email = 'sender@example.org';
    const id = await createAccount(mailing.database, { email, name: 'Jana', password });
    const { call } = await signIn(mailing, { email });
    const told = async () => (await call('GET /auth/user')).body.user.verification_sender;
    expect(await told()).toBe('Kestrova <no-reply@mail.example>');
    await changePreferences(mailing.database, id, { email_verified: true });
    expect(await told()).toBeUndefined();
  });

  test('wrong passwords are refused in the reader’s language, and after ten for a while', async () => {
    const { email } = await createUser(server, 'Petr');
    const refused = await callApi(
      server,
      'POST /auth/login',
      { email, password: 'guess' },
      { 'Accept-Language': 'cs' },
    );
    expect(refused.status).toBe(422);
    expect(refused.body.errors.email).toEqual(['E-mail nebo heslo nesouhlasí.']);
    expect((await logIn('nobody@example.org', 'guess')).body.message).toBe(
      'The e-mail address or the password is not right.',
    );
    for (let tries = 0; tries < 9; tries++) await logIn(email, 'guess');
    const { status, headers } = await logIn(email, 'snow and wind');
    expect(status).toBe(429);
    expect(Number(headers.get('Retry-After'))).toBeGreaterThan(0);
  });

  test('a stranger’s wrong passwords lock nobody else out', async () => {
    const { email } = await createUser(server, 'Eva');
    const logInFrom = async (address: string, password: string) => {
      const headers = { 'X-Forwarded-For': address };
      return (await callApi(server, 'POST /auth/login', { email, password }, headers)).status;
    };
    // Whoever has one address of this version has 2^64.
    const stranger = (tries: number) => `2001:db8:0:7::${tries.toString(16)}`;
    for (let tries = 0; tries < 10; tries++) await logInFrom(stranger(tries), 'guess');
    expect(await logInFrom(stranger(10), 'snow and wind')).toBe(429);
    expect(await logInFrom('2001:db8:0:8::1', 'snow and wind')).toBe(200);
    // One customer may have 65,536 of these networks.
    for (let network = 16; network < 230; network++) {
      await logInFrom(`2001:db8:0:${network.toString(16)}::1`, 'guess');
    }
    expect(await logInFrom('2001:db8:0:8::1', 'snow and wind')).toBe(429);
    expect(await logInFrom('2001:db8:1::1', 'snow and wind')).toBe(200);
  });

  test('whatever a stranger types as an address counts against nobody, and leaves little behind', async () => {
    const { email } = await createUser(server, 'Ida');
    const guess = (typed: string, address = '192.0.2.77') =>
      callApi(
        server,
        'POST /auth/login',
        { email: typed, password },
        { 'X-Forwarded-For': address },
      );
    for (let tries = 0; tries < 11; tries++) await guess(`${email} from 203.0.113.5`);
    expect((await guess(email, '203.0.113.5')).status).toBe(200);

    const countRows = async () =>
      (await server.database.selectFrom('request_limits').select('name').execute()).length;
    for (let tries = 0; tries < 60; tries++) await guess(`${tries}@example.org`);
    const before = await countRows();
    for (let tries = 60; tries < 70; tries++) {
      expect((await guess(`${tries}@example.org`)).status).toBe(429);
    }
    expect(await countRows()).toBe(before);
  });

  test('a wait that began while the clock was ahead ends when it is set right', async () => {
    const { email } = await createUser(server, 'Iva');
    const logInFromHome = async (typed: string, password: string) => {
      const headers = { 'X-Forwarded-For': '203.0.113.80' };
      return (await callApi(server, 'POST /auth/login', { email: typed, password }, headers))
        .status;
    };
    moveClock(24 * 3_600_000);
    try {
      for (let tries = 0; tries < 10; tries++) await logInFromHome(email, 'guess');
      for (let tries = 0; tries < 51; tries++) await logInFromHome(`${tries}@example.org`, 'guess');
      expect(await logInFromHome(email, password)).toBe(429);
    } finally {
      jest.useRealTimers();
    }
    expect(await logInFromHome(email, password)).toBe(200);
  });

  test('a device that has signed in before keeps tries of its own', async () => {
    const { email } = await createUser(server, 'Jana');
    const { token } = (await logIn(email, password, 'her phone')).body;
    expect((await withToken('POST /auth/logout', token)).status).toBe(204);
    const guessFrom = (address: string) =>
      callApi(
        server,
        'POST /auth/login',
        { email, password: 'guess' },
        { 'X-Forwarded-For': address },
      );
    for (let tries = 0; tries < 200; tries++) await guessFrom(`198.51.100.${tries}`);
    expect((await logIn(email, password, 'a new phone')).status).toBe(429);
    expect((await logIn(email, password, 'her phone')).status).toBe(200);
    // Whoever found it has no more than others.
    for (let tries = 0; tries < 10; tries++) await logIn(email, 'guess', 'her phone');
    expect((await logIn(email, password, 'her phone')).status).toBe(429);
  });

  test('a sign-in that names somebody else’s device leaves it signed in', async () => {
    const [coach, stranger] = [await createUser(server, 'Jana'), await createUser(server, 'Petr')];
    const { token } = (await logIn(coach.email, 'snow and wind', 'her phone')).body;
    expect((await logIn(stranger.email, 'snow and wind', 'her phone')).status).toBe(200);
    expect((await withToken('GET /auth/user', token)).status).toBe(200);
  });

  test('a device’s name may hold any character', async () => {
    const { email } = await createUser(server, 'Iva');
    const headers = { 'X-Device-Name': 'a%00b' };
    const credentials = { email, password: 'snow and wind' };
    const { status, body } = await callApi(server, 'POST /auth/login', credentials, headers);
    expect(status).toBe(200);
    const { data } = (await withToken('GET /auth/devices', body.token)).body;
    expect(data).toMatchObject([{ name: 'ab' }]);
  });
});
