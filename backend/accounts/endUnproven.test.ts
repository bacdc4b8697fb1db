/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { Server } from '../createServer';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { mailedLink } from '../testing/mailedLink';
import { newRow } from '../testing/newRow';
import { shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

const password = 'Snow&wind1';
const confirmed = { password, password_confirmation: password };

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  const press = (link: string) => fetch(link, { method: 'POST' });

  /** A stranger registers with Eva's address, for a child whose parent he says he is. */
  async function squat() {
    const [email, parent_email] = ['eva', 'mum'].map(
      (name) => `${name}-${randomUUID()}@example.org`,
    );
    await callApi(server, 'POST /auth/register', {
      name: 'Eva Malá',
      email,
      ...confirmed,
      language: 'en',
      consents: ['terms_privacy'],
      birth_date: `${new Date().getFullYear() - 15}-01-01`,
      parent_email,
      parental_consent_given: true,
    });
    const parentsLink = await mailedLink(server, parent_email!);
    await press(parentsLink);
    return { email: email!, parentsLink };
  }

  const idsOf = (rows: object[]) => rows.map((row) => (row as { id: string }).id).sort();
  const seenBy = async (device: Awaited<ReturnType<typeof signIn>>) => {
    device.forget();
    const { athletes = [], teams = [] } = (await device.sync()).changes;
    return idsOf([...athletes, ...teams].filter((row) => !row.share_revoked && !row.deleted_at));
  };

  /** With an account of his own he gets hold of all that she will write. */
  async function spyOn(email: string) {
    const phone = await signIn(server, { email }, password);
    const mallory = await createUser(server, 'Mallory');
    const spy = await signIn(server, mallory);
    const share = async (from: typeof spy, to: typeof spy, type: string, item_id: string) => {
      const code = { type, item_id, permission: 'edit' };
      const { token } = (await from.call('POST /share-tokens', code)).body.data;
      expect((await to.call('POST /share-tokens/redeem', { token })).status).toBe(200);
    };
    const [eva, ida, juniors] = [newRow(), newRow(), newRow({ name: 'Juniors' })];
    const [profile, club] = [newRow(), newRow({ name: 'Club' })];
    await phone.sync({ athletes: [eva, ida], teams: [juniors] });
    await spy.sync({ athletes: [profile], teams: [club] });
    await share(phone, spy, 'athlete', eva.id);
    await share(phone, spy, 'team', juniors.id);
    await share(spy, phone, 'team', club.id);
    await phone.sync({ athlete_teams: [newRow({ team_id: club.id, athlete_id: ida.id })] });
    const invite = `POST /athletes/${profile.id}/connection/invite`;
    const { invitation_token: token } = (await spy.call(invite, { email })).body.data;
    expect((await phone.call('POST /my-connections/accept', { token })).status).toBe(200);
    const [hers, his] = [idsOf([eva, ida, juniors]), idsOf([profile, club])];
    expect(await seenBy(spy)).toEqual([...hers, ...his].sort());
    return { phone, spy, mallory, hers, his, team: juniors.id };
  }

  const mine = { password: 'Mine&alone1', password_confirmation: 'Mine&alone1' };

  /** By the form that a link to it opens. */
  async function setPassword(email: string, link: string) {
    const token = new URL(link).pathname.split('/').at(-1);
    const { status } = await callApi(server, 'POST /auth/reset-password', {
      token,
      email,
      ...mine,
    });
    expect(status).toBe(200);
  }

  test('whoever sets a password by mail shares the account with nobody who was there before', async () => {
    const { email, parentsLink } = await squat();
    const { phone, spy, hers, his } = await spyOn(email);
    await callApi(server, 'POST /auth/forgot-password', { email });
    await setPassword(email, await mailedLink(server, email, '/reset-password/'));
    expect((await phone.call('GET /auth/user')).status).toBe(401);
    expect(await seenBy(spy)).toEqual(his);

    // Nor does his word as a parent count, or he could close the account.
    expect((await press(parentsLink)).status).toBe(404);
    await callApi(server, 'POST /auth/parental-consent/resend', { email });
    const parent_email = `dad-${randomUUID()}@example.org`;
    const named = { email, password: mine.password, parent_email };
    expect((await callApi(server, 'PUT /auth/parental-consent', named)).status).toBe(200);
    await press(await mailedLink(server, parent_email));
    const eva = await signIn(server, { email }, mine.password);
    expect(await seenBy(eva)).toEqual(hers);
    expect((await eva.call('GET /my-connections')).body.data).toEqual([]);
    // She has read a mail, and is not asked once more.
    expect((await eva.call('GET /auth/user')).body.user.email_verified).toBe(true);
  });

  test('whoever confirms the address of a used account sets a password first, and shares from then on', async () => {
    const { email } = await squat();
    const { phone, spy, mallory, his, team } = await spyOn(email);
    const link = await mailedLink(server, email, 'verify-email');
    expect(await (await fetch(link)).text()).toContain('Yes, choose a new password');
    const { headers } = await fetch(link, { method: 'POST', redirect: 'manual' });
    expect((await phone.call('GET /auth/user')).body.user.email_verified).toBe(false);
    await setPassword(email, headers.get('Location')!);
    expect((await phone.call('GET /auth/user')).status).toBe(401);
    expect((await callApi(server, 'POST /auth/login', { email, password })).status).toBe(422);
    expect(await seenBy(spy)).toEqual(his);
    await shareItem(server, 'team', team, mallory);
    await press(link);
    expect(await seenBy(spy)).toEqual([...his, team].sort());
  });
});
