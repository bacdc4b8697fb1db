/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { createAccount } from '../accounts/users';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { mailedLink, mailsTo } from '../testing/mailedLink';
import { newRow } from '../testing/newRow';
import { shareItem } from '../testing/sharing';
import { createUser, password, signIn } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  /** Jana's athlete, whom Petr may edit and Karel may view; Ota knows nothing of her. */
  async function openAthlete() {
    const people = await Promise.all(
      ['Jana', 'Petr', 'Karel', 'Ota'].map((name) => createUser(server, name)),
    );
    const [owner, editor, viewer, stranger] = await Promise.all(
      people.map((user) => signIn(server, user)),
    );
    const athlete = newRow({ firstname: 'Eva', lastname: 'Malá' });
    await owner!.sync({ athletes: [athlete] });
    await shareItem(server, 'athlete', athlete.id, people[1]!, 'edit');
    await shareItem(server, 'athlete', athlete.id, people[2]!);
    const path = `/athletes/${athlete.id}`;
    return {
      owner: owner!,
      editor: editor!,
      viewer: viewer!,
      stranger: stranger!,
      jana: people[0]!,
      ota: people[3]!,
      athlete,
      path,
    };
  }
  type Device = Awaited<ReturnType<typeof signIn>>;
  const seesAthlete = async (device: Device) => {
    device.forget();
    const { athletes = [] } = (await device.sync()).changes;
    return athletes.filter(({ share_revoked }) => !share_revoked).length === 1;
  };

  test('owner and editors say who else sees an athlete', async () => {
    const { owner, editor, viewer, stranger, jana, ota, path } = await openAthlete();
    const offer = { email: ` ${ota.email.toUpperCase()} `, permission: 'view' };
    expect((await viewer.call(`POST ${path}/share`, offer)).status).toBe(403);
    expect((await stranger.call(`POST ${path}/share`, offer)).status).toBe(404);
    expect((await viewer.call(`GET ${path}/shares`)).status).toBe(403);
    expect((await editor.call(`POST ${path}/share`, { ...offer, email: jana.email })).status).toBe(
      422,
    );

    const shared = await editor.call(`POST ${path}/share`, offer);
    expect(shared.body).toEqual({ data: { shared_with_name: 'Ota' } });
    expect(await seesAthlete(stranger)).toBe(true);
    await owner.call(`POST ${path}/share`, { ...offer, permission: 'edit' });
    const { data } = (await owner.call(`GET ${path}/shares`)).body;
    expect(data).toHaveLength(3);
    expect(data).toContainEqual({
      id: expect.any(String),
      shared_with_user_id: ota.id,
      shared_with_email: ota.email,
      shared_with_name: 'Ota',
      permission: 'edit',
    });
    await mailedLink(server, ota.email);
    expect(await mailsTo(server, ota.email)).toMatchObject([
      { subject: 'Petr has shared something with you' },
    ]);

    for (const _ of [1, 2]) {
      expect((await owner.call(`DELETE ${path}/share/${ota.id}`)).status).toBe(204);
    }
    expect(await seesAthlete(stranger)).toBe(false);
    await owner.call('POST /consent/restriction', { purposes: ['sharing'] });
    expect((await owner.call(`POST ${path}/share`, offer)).status).toBe(409);
    expect((await owner.call(`GET ${path}/shares`)).body).toMatchObject({ is_withheld: true });
  });

  test('an invited address gets access once somebody has confirmed it', async () => {
    const { owner, viewer, athlete, path } = await openAthlete();
    const email = `new-${randomUUID()}@example.org`;
    const share = (permission: string) => owner.call(`POST ${path}/share`, { email, permission });
    expect((await share('view')).body).toEqual({ data: { shared_with_name: null } });
    await share('edit');
    const mails = await mailsTo(server, email);
    expect(mails).toHaveLength(1);
    expect(mails[0]!.text).not.toContain('Eva');
    // As if it had been an hour ago.
    const expires_at = new Date(Date.now() + (30 * 24 - 1) * 3_600_000).toISOString();
    await server.database
      .updateTable('pending_shares')
      .set({ expires_at })
      .where('email', '=', email)
      .execute();
    for (const _ of [1, 2]) await share('edit');
    expect(await mailsTo(server, email)).toHaveLength(2);
    const pending = `/pending-shares?type=athlete&id=${athlete.id}`;
    const { data } = (await owner.call(`GET ${pending}`)).body;
    expect(data).toMatchObject([{ email, permission: 'edit' }]);
    expect((await viewer.call(`DELETE /pending-shares/${data[0].id}`)).status).toBe(404);

    const consents = ['terms_privacy'] as const;
    await createAccount(server.database, { email, name: 'Nina', password, consents });
    const newcomer = await signIn(server, { email });
    expect(await seesAthlete(newcomer)).toBe(false);
    await newcomer.call('POST /email/resend');
    await fetch(await mailedLink(server, email, 'verify-email'), { method: 'POST' });
    expect(await seesAthlete(newcomer)).toBe(true);
    expect((await owner.call(`GET ${pending}`)).body.data).toEqual([]);
  });

  test('an invitation that can not be mailed is none', async () => {
    const { jana, path, athlete } = await openAthlete();
    const silent = await database.startServer({ smtpUrl: 'smtp://127.0.0.1:9' });
    const device = await signIn(silent, jana);
    const offer = { email: 'nina@example.org', permission: 'view' };
    expect((await device.call(`POST ${path}/share`, offer)).status).toBe(503);
    const { data } = (await device.call(`GET /pending-shares?type=athlete&id=${athlete.id}`)).body;
    expect(data).toEqual([]);
  });

  test('a code gives access to one account, as long as its maker may share', async () => {
    const { owner, editor, viewer, stranger, jana, ota, athlete, path } = await openAthlete();
    const wanted = { type: 'athlete', item_id: athlete.id, permission: 'view' };
    const make = async (device: Device) =>
      (await device.call('POST /share-tokens', wanted)).body.data.token as string;
    const redeem = (device: Device, token: string) =>
      device.call('POST /share-tokens/redeem', { token });
    expect((await viewer.call('POST /share-tokens', wanted)).status).toBe(403);

    const code = await make(editor);
    expect(code).toMatch(/^[0-9a-f]{32}$/);
    expect((await redeem(owner, code)).status).toBe(422);
    const redeemed = await redeem(stranger, code.toUpperCase());
    expect(redeemed.body).toEqual({
      success: true,
      data: { type: 'athlete', item_id: athlete.id, item_name: 'Eva Malá', permission: 'view' },
    });
    expect(await seesAthlete(stranger)).toBe(true);
    // The answer was lost.
    expect((await redeem(stranger, code)).body).toEqual(redeemed.body);
    await owner.call(`DELETE ${path}/share/${ota.id}`);
    expect((await redeem(stranger, code)).status).toBe(410);
    expect(await seesAthlete(stranger)).toBe(false);
    expect((await redeem(viewer, code)).status).toBe(410);
    expect((await redeem(viewer, 'f'.repeat(32))).status).toBe(404);

    // An editor stays one.
    expect((await redeem(editor, await make(owner))).body.data.permission).toBe('edit');
    const late = await make(editor);
    await server.database.deleteFrom('shares').where('permission', '=', 'edit').execute();
    expect((await redeem(stranger, late)).status).toBe(410);
    const old = await make(owner);
    await server.database
      .updateTable('share_codes')
      .set({ expires_at: new Date().toISOString() })
      .where('user_id', '=', jana.id)
      .execute();
    expect((await redeem(stranger, old)).status).toBe(410);
  });
});
