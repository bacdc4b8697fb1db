/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { makeAthlete } from '@/testing/factories';
import type { Server } from '../createServer';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { mailedLink } from '../testing/mailedLink';
import { newRow } from '../testing/newRow';
import { openDevice } from '../testing/openDevice';
import { withRequiredFields } from '../testing/requiredFields';
import { createUser, signIn } from '../testing/signIn';
import { changePreferences } from './users';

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

  test('nobody makes or takes anything before the address is confirmed', async () => {
    const { email } = await squat();
    const phone = await signIn(server, { email }, password);
    const spy = await signIn(server, await createUser(server, 'Mallory'));
    const [club, profile] = [newRow({ name: 'Club' }), newRow()];
    await spy.sync({ athletes: [profile], teams: [club] });
    const share = { type: 'team', item_id: club.id, permission: 'edit' };
    const code = await spy.call('POST /share-tokens', share);
    const invitation = await spy.call(`POST /athletes/${profile.id}/connection/invite`, { email });
    const { invitation_token } = invitation.body.data;
    const changes = withRequiredFields({ athletes: [newRow()] });
    const statuses = async () => [
      (await phone.call('POST /share-tokens/redeem', { token: code.body.data.token })).status,
      (await phone.call('POST /my-connections/accept', { token: invitation_token })).status,
      (await phone.call('POST /sync', { request_id: randomUUID(), changes })).status,
    ];
    expect(await statuses()).toEqual([403, 403, 403]);
    // What the app asks for until then.
    await phone.sync();
    expect((await phone.call('POST /consent/grant', { consents: [] })).status).toBe(200);
    await press(await mailedLink(server, email, 'verify-email'));
    expect(await statuses()).toEqual([200, 200, 200]);
  });

  test('a server that went back to before the confirmation asks for it again, and nothing is lost', async () => {
    const jana = await createUser(server, 'Jana');
    const phone = openDevice(server);
    await phone.signIn(jana.email);
    await changePreferences(server.database, jana.id, { email_verified: false });
    await phone.storage.addAthlete(makeAthlete());
    await phone.sync();
    expect(phone.state.user!.email_verified).toBe(false);
    await changePreferences(server.database, jana.id, { email_verified: true });
    expect(await phone.pending()).toHaveLength(1);
    await phone.sync();
    expect(await phone.pending()).toEqual([]);
  });

  test('whoever sets a password by mail is alone in the account, and names a parent anew', async () => {
    const { email, parentsLink } = await squat();
    const phone = await signIn(server, { email }, password);
    await callApi(server, 'POST /auth/forgot-password', { email });
    const link = new URL(await mailedLink(server, email, '/reset-password/'));
    const mine = { password: 'Mine&alone1', password_confirmation: 'Mine&alone1' };
    const token = link.pathname.split('/').at(-1);
    await callApi(server, 'POST /auth/reset-password', { token, email, ...mine });
    expect((await phone.call('GET /auth/user')).status).toBe(401);

    // Whoever said he was the parent could close the account.
    expect((await press(parentsLink)).status).toBe(404);
    await callApi(server, 'POST /auth/parental-consent/resend', { email });
    const parent_email = `dad-${randomUUID()}@example.org`;
    const named = { email, password: mine.password, parent_email };
    expect((await callApi(server, 'PUT /auth/parental-consent', named)).status).toBe(200);
    await press(await mailedLink(server, parent_email));
    const eva = await signIn(server, { email }, mine.password);
    // She has read a mail, and is not asked once more.
    expect((await eva.call('GET /auth/user')).body.user.email_verified).toBe(true);
  });
});
