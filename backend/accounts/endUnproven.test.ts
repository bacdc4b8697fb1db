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

  test('whoever sets a password by mail shares the account with nobody who was there before', async () => {
    const { email, parentsLink } = await squat();
    const { phone, spy, hers, his } = await spyOn(email);
    await callApi(server, 'POST /auth/forgot-password', { email });
    const link = new URL(await mailedLink(server, email, '/reset-password/'));
    const [token, word] = [link.pathname.split('/').at(-1), 'Mine&alone1'];
    const body = { token, email, password: word, password_confirmation: word };
    expect((await callApi(server, 'POST /auth/reset-password', body)).status).toBe(200);
    expect((await phone.call('GET /auth/user')).status).toBe(401);
    expect(await seenBy(spy)).toEqual(his);

    // Nor does his word as a parent count, or he could close the account.
    expect((await press(parentsLink)).status).toBe(404);
    await callApi(server, 'POST /auth/parental-consent/resend', { email });
    const parent_email = `dad-${randomUUID()}@example.org`;
    const named = { email, password: word, parent_email };
    expect((await callApi(server, 'PUT /auth/parental-consent', named)).status).toBe(200);
    await press(await mailedLink(server, parent_email));
    const eva = await signIn(server, { email }, word);
    expect(await seenBy(eva)).toEqual(hers);
    expect((await eva.call('GET /my-connections')).body.data).toEqual([]);
  });

  test('a confirmed address shares nothing from before, and all from then on', async () => {
    const { email } = await squat();
    const { spy, mallory, his, team } = await spyOn(email);
    const link = await mailedLink(server, email, 'verify-email');
    await press(link);
    expect(await seenBy(spy)).toEqual(his);
    await shareItem(server, 'team', team, mallory);
    await press(link);
    expect(await seenBy(spy)).toEqual([...his, team].sort());
  });
});
