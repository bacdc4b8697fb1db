/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { setTimeout as pause } from 'node:timers/promises';
import { toDateString } from '@/shared/days';
import type { Server } from '../createServer';
import { outboxSender } from '../mail/outbox';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { mailedLink, mailsTo } from '../testing/mailedLink';
import { newRow } from '../testing/newRow';
import { createUser, signIn } from '../testing/signIn';
import { mailMissingLinks } from './parentsLinks';
import { hashToken } from './tokens';
import { changePreferences, findUserByEmail } from './users';

const password = 'Snow&wind1';
/** Some years ago, and so many days later. */
const birthDay = (years: number, days = 0) => {
  const now = new Date();
  return toDateString(new Date(now.getFullYear() - years, now.getMonth(), now.getDate() + days));
};

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  const person = (changes: object = {}) => ({
    name: 'Jana Černá',
    email: `Jana-${randomUUID()}@example.org`,
    password,
    password_confirmation: password,
    language: 'de',
    consents: ['terms_privacy'],
    birth_date: birthDay(30),
    ...changes,
  });
  const register = (body: object) => callApi(server, 'POST /auth/register', body);
  const logIn = ({ email }: { email: string }) =>
    callApi(server, 'POST /auth/login', { email, password });
  const press = (link: string) => fetch(link, { method: 'POST', redirect: 'follow' });

  test('a newcomer registers, signs in and confirms the address with the button', async () => {
    const jana = person();
    expect((await register(jana)).status).toBe(201);
    // The answer was lost.
    expect((await register(jana)).status).toBe(201);
    const again = await register({ ...jana, email: jana.email.toUpperCase() });
    expect([again.status, Object.keys(again.body.errors)]).toEqual([422, ['email']]);

    const { user, token } = (await logIn(jana)).body;
    expect(user).toMatchObject({ email_verified: false, needs_setup: true, language: 'de' });
    const headers = { Authorization: `Bearer ${token}` };
    const ask = (route: string) => callApi(server, route, undefined, headers);
    const isVerified = async () => (await ask('GET /auth/user')).body.user.email_verified;
    const { consents } = (await ask('GET /consent/status')).body;
    expect(consents.terms_privacy.granted).toBe(true);

    const link = await mailedLink(server, jana.email.toLowerCase());
    expect(link).toContain(`${server.url}/api/verify-email/`);
    const page = await fetch(link);
    expect(page.headers.get('Content-Security-Policy')).toContain("frame-ancestors 'none'");
    expect(await page.text()).toContain('<button>Ja, bestätigen</button>');
    expect(await isVerified()).toBe(false);
    const form = { 'Content-Type': 'application/x-www-form-urlencoded' };
    const done = await fetch(link, { method: 'POST', headers: form, body: '' });
    expect(await done.text()).toContain('ist bestätigt');
    expect(await isVerified()).toBe(true);
    expect(await (await fetch(link)).text()).toContain('ist bestätigt');
  });

  test('the link can be sent again, a few times', async () => {
    const jana = person();
    await register(jana);
    const { token } = (await logIn(jana)).body;
    const resend = () =>
      callApi(server, 'POST /email/resend', undefined, { Authorization: `Bearer ${token}` });
    const first = await mailedLink(server, jana.email.toLowerCase());
    expect((await resend()).status).toBe(200);
    const second = await mailedLink(server, jana.email.toLowerCase());
    expect(second).not.toBe(first);
    await resend();
    await resend();
    expect((await resend()).status).toBe(429);
    // The older one works too.
    expect(await (await press(first)).text()).toContain('ist bestätigt');

    const expired = { expires_at: new Date().toISOString() };
    await server.database.updateTable('account_tokens').set(expired).execute();
    expect((await press(second)).status).toBe(404);
  });

  test('who did not register deletes the account from the page, as long as it is not confirmed', async () => {
    const [stranger, jana] = [person({ name: 'Mallory <b>' }), person()];
    for (const body of [stranger, jana]) await register(body);
    const link = await mailedLink(server, stranger.email.toLowerCase());
    // Anybody can type any name and any address.
    expect((await mailsTo(server, stranger.email.toLowerCase()))[0]!.text).not.toContain('Mallory');
    const page = await (await fetch(link)).text();
    expect(page).toContain('Mallory &#60;b&#62;');
    expect(page).toContain(String(new Date().getUTCFullYear()));
    expect(page).toContain('Das war ich nicht');
    expect(await (await press(`${link}/refuse`)).text()).toContain('gelöscht');
    expect((await logIn(stranger)).status).toBe(422);
    // The answer was lost.
    expect((await press(`${link}/refuse`)).status).toBe(404);

    const own = await mailedLink(server, jana.email.toLowerCase());
    await press(own);
    expect(await (await press(`${own}/refuse`)).text()).toContain('ist bestätigt');
    expect((await logIn(jana)).status).toBe(200);
  });

  test('without a confirmed address nobody sets a second factor, and a new password ends an earlier one', async () => {
    const stranger = person();
    await register(stranger);
    const { user, token } = (await logIn(stranger)).body;
    const headers = { Authorization: `Bearer ${token}` };
    const begin = () => callApi(server, 'POST /auth/two-factor', undefined, headers);
    expect((await begin()).status).toBe(403);

    const twoFactor = { user_id: user.id, started_at: '2026-01-01', confirmed_at: '2026-01-01' };
    await server.database
      .insertInto('two_factor')
      .values({ ...twoFactor, secret: 'x', last_step: 0 })
      .execute();
    const email = stranger.email.toLowerCase();
    await callApi(server, 'POST /auth/forgot-password', { email });
    const reset = new URL(await mailedLink(server, email, '/reset-password/'));
    const { status } = await callApi(server, 'POST /auth/reset-password', {
      token: reset.pathname.split('/').at(-1),
      email,
      password,
      password_confirmation: password,
    });
    expect([status, (await logIn(stranger)).status]).toEqual([200, 200]);
  });

  const parent = { parent_email: 'mum@example.org', parental_consent_given: true };
  const minor = { birth_date: birthDay(16, 1) };
  test.each<{ field: string; changes: object }>([
    {
      field: 'password',
      changes: { password: 'lettersonly', password_confirmation: 'lettersonly' },
    },
    { field: 'password_confirmation', changes: { password_confirmation: 'Other&than1' } },
    { field: 'email', changes: { email: 'jana@example' } },
    { field: 'consents', changes: { consents: [] } },
    { field: 'birth_date', changes: { birth_date: birthDay(0, 2) } },
    { field: 'parent_email', changes: { ...minor } },
    { field: 'parent_email', changes: { ...minor, ...parent, email: 'Mum@example.org' } },
    { field: 'parental_consent_given', changes: { ...minor, parent_email: 'dad@example.org' } },
  ])('refuses by $field: $changes', async ({ field, changes }) => {
    const { status, body } = await register(person(changes));
    expect([status, Object.keys(body.errors)[0]]).toEqual([422, field]);
    expect(body.errors[field][0]).toBeTruthy();
  });

  test('sixteen today needs no parent', async () => {
    const petr = person({ birth_date: birthDay(16) });
    await register(petr);
    expect((await logIn(petr)).status).toBe(200);
  });

  test('nobody’s mailbox is filled by registrations and invitations', async () => {
    const victim = `mum-${randomUUID()}@example.org`;
    const child = () => person({ ...minor, ...parent, parent_email: victim });
    for (let times = 0; times < 9; times++) expect((await register(child())).status).toBe(201);
    const coach = await signIn(server, await createUser(server, 'Mallory'));
    const athletes = [newRow({ firstname: 'Eva' }), newRow({ firstname: 'Ida' })];
    await coach.sync({ athletes });
    for (const { id } of athletes) {
      const offer = { email: victim, permission: 'view' };
      expect((await coach.call(`POST /athletes/${id}/share`, offer)).status).toBe(200);
    }
    expect(await mailsTo(server, victim)).toHaveLength(10);
    expect((await register(child())).status).toBe(429);
    const invite = `POST /athletes/${athletes[0]!.id}/connection/invite`;
    expect((await coach.call(invite, { email: victim })).status).toBe(429);
    const tagged = victim.replace('@', '+1@');
    expect((await coach.call(invite, { email: tagged })).status).toBe(429);
    const share = `POST /athletes/${athletes[0]!.id}/share`;
    for (const email of [`a1<${victim}>`, `(1)${victim}`, `a1,${victim}`]) {
      expect((await coach.call(share, { email, permission: 'view' })).status).toBe(422);
    }
    expect((await register(person())).status).toBe(201);
  });

  test('an address that a stranger registered for a child goes back to its owner', async () => {
    const jana = person();
    const stranger = { ...jana, ...minor, ...parent, password: 'Other&than1' };
    await register({ ...stranger, password_confirmation: stranger.password });
    // Nobody read the first mail in time.
    await server.database.deleteFrom('account_tokens').execute();
    expect((await register(jana)).status).toBe(422);
    const email = jana.email.toLowerCase();
    const before = await mailsTo(server, email);
    await callApi(server, 'POST /auth/forgot-password', { email });
    while ((await mailsTo(server, email)).length < before.length + 2) await pause(20);
    await press(`${await mailedLink(server, email, '/verify-email/')}/refuse`);
    expect((await register(jana)).status).toBe(201);
    expect((await logIn(jana)).status).toBe(200);
  });

  test('a minor waits until a parent has pressed the button', async () => {
    const parent_email = `mum-${randomUUID()}@example.org`;
    const eva = person({ ...minor, parent_email, parental_consent_given: true });
    expect((await register(eva)).status).toBe(201);
    const refused = await logIn(eva);
    expect([refused.status, refused.body]).toMatchObject([
      403,
      { error_code: 'PARENTAL_CONSENT_PENDING', parental_consent_required: true },
    ]);
    expect(refused.body.message).toMatch(/^Your account is waiting for parental consent/);

    const first = await mailedLink(server, parent_email);
    const resend = (email: string) =>
      callApi(server, 'POST /auth/parental-consent/resend', { email });
    expect((await resend('nobody@example.org')).status).toBe(200);
    expect((await resend(eva.email)).status).toBe(200);
    let link = first;
    while (link === first) link = await mailedLink(server, parent_email);

    expect(await (await fetch(link)).text()).toContain('Jana Černá');
    expect((await logIn(eva)).status).toBe(403);
    expect(await (await press(link)).text()).toContain('kann sich jetzt anmelden');
    expect((await logIn(eva)).body.user.email_verified).toBe(false);
  });

  test('a parent who refuses ends the account, as long as nobody has agreed', async () => {
    const parent_email = `mum-${randomUUID()}@example.org`;
    const eva = person({ ...minor, parent_email, parental_consent_given: true });
    await register(eva);
    const link = await mailedLink(server, parent_email);
    expect(await (await fetch(link)).text()).toContain('Nein, Konto löschen');
    expect(await (await press(`${link}/refuse`)).text()).toContain('Das Konto ist gelöscht');
    expect((await logIn(eva)).status).toBe(422);
    const [told] = await mailsTo(server, eva.email.toLowerCase());
    expect(told!.subject).toBe('Ihr Konto wurde nicht genehmigt');

    await register(eva);
    const next = await mailedLink(server, parent_email);
    await press(next);
    await press(`${next}/refuse`);
    expect((await logIn(eva)).status).toBe(200);
  });

  test('a parent whose link ended too early gets one that lasts, once', async () => {
    const parent_email = `mum-${randomUUID()}@example.org`;
    const eva = person({ birth_date: birthDay(15), parent_email, parental_consent_given: true });
    await register(eva);
    await press(await mailedLink(server, parent_email));
    const context = {
      database: server.database,
      policies: {},
      sendMail: outboxSender(server.database),
      publicUrl: () => server.url,
      secretKey: Buffer.alloc(32),
    };
    await mailMissingLinks(context);
    expect(await mailsTo(server, parent_email)).toHaveLength(1);

    const { id } = (await findUserByEmail(server.database, eva.email))!;
    await server.database.deleteFrom('account_tokens').where('user_id', '=', id).execute();
    for (let time = 1; time <= 2; time++) await mailMissingLinks(context);
    const mails = await mailsTo(server, parent_email);
    expect(mails.map(({ subject }) => subject)).toEqual([
      'So können Sie Ihre Einwilligung widerrufen',
      expect.any(String),
    ]);
    const link = await mailedLink(server, parent_email);
    expect(await (await fetch(link)).text()).toContain('/withdraw');
    expect(await (await press(`${link}/withdraw`)).text()).toContain('ist widerrufen');
    expect((await logIn(eva)).body.error_code).toBe('PARENTAL_CONSENT_PENDING');
  });

  test('a parent who has agreed can take it back by the same link, until the child is sixteen', async () => {
    const parent_email = `mum-${randomUUID()}@example.org`;
    const eva = person({ birth_date: birthDay(15), parent_email, parental_consent_given: true });
    await register(eva);
    const link = await mailedLink(server, parent_email);
    await press(link);
    await press(await mailedLink(server, eva.email.toLowerCase(), '/verify-email/'));
    const phone = await signIn(server, eva, password);
    await phone.call('POST /consent/grant', { consents: [{ type: 'health_data' }] });
    const self = newRow();
    const weight = { metric_type: 'weight', value: 48, measured_at: '2026-01-10T07:00' };
    const metric = newRow({ athlete_id: self.id, ...weight });
    await phone.sync({ athletes: [self], fitness_metrics: [metric] });
    expect((await phone.call(`PUT /athletes/${self.id}/set-my-athlete`)).status).toBe(204);

    const { expires_at } = await server.database
      .selectFrom('account_tokens')
      .select('expires_at')
      .where('token_hash', '=', hashToken(link.split('/').at(-1)!))
      .executeTakeFirstOrThrow();
    expect((Date.parse(expires_at) - Date.now()) / 86_400_000).toBeGreaterThan(360);

    const offer = await (await fetch(link)).text();
    const page = new URL(/href="(.*?)"/.exec(offer)![1]!, link).href;
    expect(await (await fetch(page)).text()).toContain('endgültig gelöscht');
    expect((await phone.call('GET /auth/user')).status).toBe(200);
    // The second time because the answer was lost.
    for (let time = 1; time <= 2; time++) {
      expect(await (await press(page)).text()).toContain('ist widerrufen');
    }
    expect((await phone.call('GET /auth/user')).body.error_code).toBe('SIGNED_OUT');
    const refused = (await logIn(eva)).body;
    expect(refused.error_code).toBe('PARENTAL_CONSENT_PENDING');
    // No mail has left that she could wait for.
    expect(refused.is_consent_withdrawn).toBe(true);
    expect(refused.message).toMatch(/^Your parent has withdrawn/);
    const { data } = await server.database
      .selectFrom('records')
      .select('data')
      .where('id', '=', metric.id)
      .executeTakeFirstOrThrow();
    expect(data).toBe('{}');
    const friend = { email: eva.email, password, parent_email: 'friend@example.org' };
    const other = await callApi(server, 'PUT /auth/parental-consent', friend);
    expect(other.body.errors.parent_email).toHaveLength(1);

    // One tap must not delete years of training.
    const [, deletion] = /method="get" action="(.*?)"/.exec(await (await fetch(link)).text())!;
    const question = await fetch(new URL(deletion!, link));
    expect(await question.text()).toContain('mit allen Trainings');
    await press(link);
    expect((await logIn(eva)).status).toBe(200);
  });

  test('whoever has come of age waits for no parent', async () => {
    const eva = person({ ...minor, ...parent });
    await register(eva);
    expect((await logIn(eva)).status).toBe(403);
    const { id } = (await findUserByEmail(server.database, eva.email))!;
    await changePreferences(server.database, id, { birth_date: birthDay(16) });
    expect((await logIn(eva)).status).toBe(200);
  });

  test('a mistyped address of a parent is shown, and changed with the password until one agrees', async () => {
    const [mistyped, right] = ['mun', 'mum'].map((name) => `${name}-${randomUUID()}@example.org`);
    const eva = person({ ...minor, parent_email: mistyped, parental_consent_given: true });
    await register(eva);
    expect((await logIn(eva)).body.parent_email).toBe(mistyped);
    const change = (proof: string, parent_email = right) =>
      callApi(server, 'PUT /auth/parental-consent', {
        email: eva.email,
        password: proof,
        parent_email,
      });
    expect((await change('guess')).status).toBe(422);
    expect((await change(password, eva.email)).body.errors.parent_email).toHaveLength(1);
    expect((await change(password)).status).toBe(200);
    // Whoever got the first mail has no say.
    expect((await press(await mailedLink(server, mistyped!))).status).toBe(404);
    const link = await mailedLink(server, right!);
    // Asked for again, the mail that came first still counts.
    expect((await change(password)).status).toBe(200);
    await press(link);
    expect((await logIn(eva)).status).toBe(200);
    expect((await change(password)).status).toBe(409);
  });

  test('a stranger who has the parent’s mail repeated doesn’t keep the account closed', async () => {
    const parent_email = `mun-${randomUUID()}@example.org`;
    const eva = person({ ...minor, parent_email, parental_consent_given: true });
    await register(eva);
    const { email } = eva;
    for (let count = 0; count < 4; count++) {
      await callApi(server, 'POST /auth/parental-consent/resend', { email });
    }
    const right = { email, password, parent_email: `mum-${randomUUID()}@example.org` };
    expect((await callApi(server, 'PUT /auth/parental-consent', right)).status).toBe(200);
  });
});

const database = freshDatabase('SQLite');
const anna = {
  name: 'Anna',
  email: 'anna@example.org',
  password,
  password_confirmation: password,
  language: 'en',
  consents: ['terms_privacy'],
  birth_date: '1990-01-01',
};
const eva = { ...anna, email: 'eva@example.org' };

test('mailed links begin with the public address, whatever a request calls the server', async () => {
  const server = await database.startServer({ publicUrl: 'http://localhost:8443/club' });
  const headers = { 'X-Forwarded-Host': 'elsewhere.example' };
  await callApi(server, 'POST /auth/register', anna, headers);
  expect(await mailedLink(server, anna.email)).toMatch(
    /^http:\/\/localhost:8443\/club\/api\/verify-email\//,
  );
});

test('mails that can not be sent cost neither the account nor the next tries', async () => {
  const publicUrl = 'https://club.example';
  const server = await database.startServer({ publicUrl, smtpUrl: 'smtp://127.0.0.1:1' });
  expect((await callApi(server, 'POST /auth/register', eva)).status).toBe(201);
  const { token, user } = (await callApi(server, 'POST /auth/login', eva)).body;
  expect(user.is_verification_missing).toBe(true);
  for (let tries = 0; tries < 4; tries++) {
    const headers = { Authorization: `Bearer ${token}` };
    expect((await callApi(server, 'POST /email/resend', undefined, headers)).status).toBe(503);
  }
});
