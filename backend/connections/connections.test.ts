/** @jest-environment node */
import type { Server } from '../createServer';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { mailedLink, mailsTo } from '../testing/mailedLink';
import { moveClock } from '../testing/moveClock';
import { newRow } from '../testing/newRow';
import { shareItem } from '../testing/sharing';
import { createUser, password, signIn } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  /** Jana keeps Eva's profile, which Petr may edit. */
  async function openProfile() {
    const people = await Promise.all(
      ['Jana', 'Eva', 'Petr', 'Ota'].map((name) => createUser(server, name)),
    );
    const [coach, eva, editor, stranger] = await Promise.all(
      people.map((user) => signIn(server, user)),
    );
    const health_sharing_settings = { share_sleep: true };
    const named = { firstname: 'Eva', lastname: 'Malá', gender: 'female' };
    const athlete = newRow({ ...named, health_sharing_settings });
    await coach!.sync({ athletes: [athlete] });
    await shareItem(server, 'athlete', athlete.id, people[2]!, 'edit');
    const path = `/athletes/${athlete.id}/connection`;
    return {
      coach: coach!,
      eva: eva!,
      editor: editor!,
      stranger: stranger!,
      emails: people.map(({ email }) => email) as [string, string, string, string],
      athlete,
      path,
    };
  }
  type Device = Awaited<ReturnType<typeof signIn>>;
  const listOf = async (device: Device) => (await device.call('GET /my-connections')).body.data;
  const athleteOf = async (device: Device) => {
    device.forget();
    const { athletes = [] } = (await device.sync()).changes;
    return athletes.find(({ share_revoked }) => !share_revoked);
  };
  const tokenOf = (link: string) => link.split('/').at(-1)!;

  test('an open invitation from before another key was set can be sent again', async () => {
    const { coach, eva, emails, path } = await openProfile();
    const first = (await coach.call(`POST ${path}/invite`, { email: emails[1] })).body.data;
    const other = await database.startServer({
      secretKey: 'set after the first member came'.repeat(2),
    });
    const headers = { Authorization: `Bearer ${coach.token}` };
    const { status, body } = await callApi(other, `GET ${path}`, undefined, headers);
    expect([status, body.connection.status]).toEqual([200, 'pending']);
    moveClock(61_000);
    try {
      const sent = await callApi(other, `POST ${path}/resend`, undefined, headers);
      const token = sent.body.data.invitation_token;
      expect(token).not.toBe(first.invitation_token);
      expect((await eva.call('POST /my-connections/accept', { token })).status).toBe(200);
    } finally {
      jest.useRealTimers();
    }
  });

  test('an invitation is taken by its link, once', async () => {
    const { coach, eva, editor, stranger, emails, athlete, path } = await openProfile();
    const offer = { email: emails[1] };
    expect((await editor.call(`POST ${path}/invite`, offer)).status).toBe(403);
    expect((await stranger.call(`POST ${path}/invite`, offer)).status).toBe(404);
    expect((await coach.call(`POST ${path}/invite`, { email: emails[0] })).status).toBe(422);
    const invited = await coach.call(`POST ${path}/invite`, offer);
    const token = tokenOf(await mailedLink(server, emails[1], '/invite/'));
    expect(invited.body.data).toMatchObject({ status: 'pending', invitation_token: token });
    // The answer was lost.
    expect((await coach.call(`POST ${path}/invite`, offer)).body).toEqual(invited.body);
    expect(await mailsTo(server, emails[1])).toHaveLength(1);
    // Nobody else gets the link by the same words.
    expect((await stranger.call(`POST ${path}/invite`, offer)).status).toBe(404);
    const other = await coach.call(`POST ${path}/invite`, { email: emails[3] });
    expect([other.status, other.body.can_resend]).toEqual([409, true]);
    const early = await coach.call(`POST ${path}/resend`);
    expect([early.status, Number(early.headers.get('Retry-After')) > 0]).toEqual([429, true]);

    const open = () => callApi(server, `GET /athlete-invite/${token}`);
    expect((await open()).body).toEqual({ athlete_name: 'Eva Malá', coach_name: 'Jana' });
    expect(await listOf(eva)).toMatchObject([{ athlete_id: athlete.id, initiated_by: 'coach' }]);
    expect(JSON.stringify(await listOf(eva))).not.toContain(token);
    const accept = (device: Device) => device.call('POST /my-connections/accept', { token });
    expect((await accept(coach)).status).toBe(422);
    const accepted = await accept(eva);
    expect(accepted.body.data).toMatchObject({ status: 'accepted', athlete_id: athlete.id });
    expect((await accept(eva)).body).toEqual(accepted.body);
    expect((await accept(stranger)).status).toBe(404);
    expect((await open()).status).toBe(404);

    // The coach's settings are not her leave.
    expect(await athleteOf(eva)).toMatchObject({ is_me: true, health_sharing_settings: null });
    const { connection } = (await coach.call(`GET ${path}`)).body;
    expect(connection).toMatchObject({ status: 'accepted', user: { name: 'Eva' } });
    for (const device of [coach, eva]) {
      expect((await device.call(`DELETE /my-connections/${connection.id}`)).status).toBe(204);
    }
    expect(await athleteOf(eva)).toBeUndefined();
    expect((await accept(eva)).status).toBe(404);
    expect((await eva.call('GET /auth/user')).body.user.my_athlete_id).toBeNull();
  });

  test.each([
    { own: 'an empty profile of her own stands aside', before: 0, later: 0, isArchived: true },
    { own: 'one with an entry stays', before: 1, later: 0, isArchived: false },
    { own: 'one whose entry was still on its way is back', before: 0, later: 1, isArchived: false },
  ])('while she is connected, $own', async ({ before, later, isArchived }) => {
    const { coach, eva, emails, path } = await openProfile();
    const own = newRow({ firstname: 'Eva', lastname: 'Malá' });
    const written = { athlete_id: own.id, entry_date: '2026-06-01', entry_type: 'note' };
    const entries = (length: number) => Array.from({ length }, () => newRow(written));
    await eva.sync({ athletes: [own], diary_entries: entries(before) });
    await eva.call(`PUT /athletes/${own.id}/set-my-athlete`);
    const isAside = async () => {
      eva.forget();
      const { athletes = [] } = (await eva.sync()).changes;
      return Boolean(athletes.find(({ id }) => id === own.id)!.archived_at);
    };
    const { data } = (await coach.call(`POST ${path}/invite`, { email: emails[1] })).body;
    await eva.call(`POST /my-connections/${data.id}/accept`);
    await eva.sync({ diary_entries: entries(later) });
    expect(await isAside()).toBe(isArchived);
    await eva.call(`DELETE /my-connections/${data.id}`);
    expect(await isAside()).toBe(false);
  });

  test('whoever is connected is no event’s guest any more: those who see it don’t read her diary', async () => {
    const { coach, eva, emails } = await openProfile();
    const event = newRow({ name: 'Race' });
    const guest = newRow({ is_guest: true, guest_event_id: event.id, email: emails[1] });
    await coach.sync({ events: [event], athletes: [guest] });
    const viewer = await createUser(server, 'Karel');
    await shareItem(server, 'event', event.id, viewer);
    await eva.call('POST /my-connections/request', { athlete_id: guest.id });
    await coach.call(`POST /athletes/${guest.id}/connection/approve`);
    const written = { athlete_id: guest.id, entry_date: '2026-06-01', entry_type: 'note' };
    expect((await eva.sync({ diary_entries: [newRow(written)] })).reasons).toEqual([]);
    const { diary_entries } = (await (await signIn(server, viewer)).sync()).changes;
    expect(diary_entries).toBeUndefined();
  });

  test('only the invited account accepts from its list, and what expired is gone', async () => {
    const { coach, eva, stranger, emails, path } = await openProfile();
    const { data } = (await coach.call(`POST ${path}/invite`, { email: emails[1] })).body;
    expect(await listOf(stranger)).toEqual([]);
    expect((await stranger.call(`POST /my-connections/${data.id}/accept`)).status).toBe(404);
    await stranger.call(`POST /my-connections/${data.id}/reject`);
    await server.database
      .updateTable('connections')
      .set({ expires_at: new Date().toISOString() })
      .where('id', '=', data.id)
      .execute();
    expect(await listOf(eva)).toEqual([]);
    expect((await eva.call(`POST /my-connections/${data.id}/accept`)).status).toBe(404);
    expect((await coach.call(`GET ${path}`)).body).toEqual({ connection: null });
  });

  test('a request reaches the owner, who approves it', async () => {
    const { coach, eva, editor, emails, athlete, path } = await openProfile();
    await coach.sync({ athletes: [{ ...athlete, email: emails[1] }] });
    const asked = await eva.call('POST /my-connections/request', { athlete_id: athlete.id });
    expect(asked.status).toBe(200);
    await mailedLink(server, emails[0]);
    const [mail] = await mailsTo(server, emails[0]);
    expect(mail!.text).toContain(emails[1]);
    // Asking again fills no mailbox.
    await eva.call(`DELETE /my-connections/${asked.body.data.id}`);
    await eva.call('POST /my-connections/request', { athlete_id: athlete.id });
    expect(await mailsTo(server, emails[0])).toHaveLength(1);
    expect((await editor.call(`POST ${path}/approve`)).status).toBe(403);
    for (const _ of [1, 2]) {
      const { data } = (await coach.call(`POST ${path}/approve`)).body;
      expect(data).toMatchObject({ status: 'accepted', user: { email: emails[1] } });
    }
    expect(await athleteOf(eva)).toMatchObject({ id: athlete.id, is_me: true });
  });

  test('whoever leaves a former coach is the athlete of the present one', async () => {
    const { coach, eva, stranger, emails, path } = await openProfile();
    const newer = newRow({ firstname: 'Eva', lastname: 'Malá' });
    await stranger.sync({ athletes: [newer] });
    const connectBy = async (device: Device, address: string) => {
      const { data } = (await device.call(`POST ${address}/invite`, { email: emails[1] })).body;
      await eva.call(`POST /my-connections/${data.id}/accept`);
      return data.id;
    };
    const former = await connectBy(coach, path);
    const present = await connectBy(stranger, `/athletes/${newer.id}/connection`);
    await eva.call(`DELETE /my-connections/${former}`);
    expect((await eva.call('GET /auth/user')).body.user).toMatchObject({ my_athlete_id: newer.id });
    expect(await athleteOf(eva)).toMatchObject({ id: newer.id, is_me: true });
    await eva.call(`DELETE /my-connections/${present}`);
    expect((await eva.call('GET /auth/user')).body.user).toMatchObject({ my_athlete_id: null });
  });

  test('an invitation that came too soon is none', async () => {
    const { coach, emails, path } = await openProfile();
    await coach.call(`POST ${path}/invite`, { email: emails[1] });
    await coach.call(`DELETE ${path}/invite`);
    expect((await coach.call(`POST ${path}/invite`, { email: emails[3] })).status).toBe(429);
    expect((await coach.call(`GET ${path}`)).body).toEqual({ connection: null });
  });

  test('after the end the coach learns neither why somebody was away nor their load', async () => {
    const { coach, eva, emails, athlete, path } = await openProfile();
    const { data } = (await coach.call(`POST ${path}/invite`, { email: emails[1] })).body;
    await eva.call(`POST /my-connections/${data.id}/accept`);
    const ofHer = { athlete_id: athlete.id };
    const illness = newRow({ ...ofHer, state: 'ill', starts_on: '2026-01-10', note: 'flu' });
    await eva.sync({ athlete_availabilities: [illness] });
    await eva.call(`DELETE /my-connections/${data.id}`);
    await coach.call(`PUT /athletes/${athlete.id}/set-my-athlete`);
    coach.forget();
    const { athlete_availabilities } = (await coach.sync()).changes;
    expect(athlete_availabilities).toMatchObject([{ state: 'unavailable', note: null }]);
    const load = `GET /diary-entries/pmc?athlete_id=${athlete.id}`;
    expect((await coach.call(load)).status).toBe(403);
  });

  test.each([
    {
      does: 'withdraws her consents',
      requests: ['health_data', 'cycle_data'].map((consent_type) => ({
        route: 'POST /consent/withdraw',
        body: { consent_type, confirm_data_deletion: true },
      })),
    },
    {
      does: 'deletes her account',
      requests: [{ route: 'DELETE /auth/account', body: { password, confirm_deletion: true } }],
    },
  ])('what she shared ends with the connection, and is erased once she $does', async (given) => {
    const { coach, eva, editor, emails, athlete, path } = await openProfile();
    const { data } = (await coach.call(`POST ${path}/invite`, { email: emails[1] })).body;
    await eva.call(`POST /my-connections/${data.id}/accept`);
    await eva.sync();
    const ofHer = { athlete_id: athlete.id };
    const deleted = newRow({ ...ofHer, date: '2026-01-09', notes: 'hers' });
    const { reasons } = await eva.sync({
      athletes: [{ ...athlete, health_sharing_settings: { share_sleep: true } }],
      daily_sleeps: [deleted, newRow({ ...ofHer, date: '2026-01-10', notes: 'hers' })],
      female_cycles: [newRow({ ...ofHer, start_date: '2026-01-02', notes: 'hers' })],
      cycle_settings: [{ ...ofHer, id: athlete.id, share_phases_with_coach: true }],
    });
    expect(reasons).toEqual([]);
    await eva.sync({ daily_sleeps: [{ ...deleted, deleted: true }] });
    const seenBy = async (device: Device) => {
      device.forget();
      const { daily_sleeps = [], female_cycles = [] } = (await device.sync()).changes;
      return [...daily_sleeps, ...female_cycles].filter(({ deleted_at }) => !deleted_at).length;
    };
    expect([await seenBy(coach), await seenBy(editor)]).toEqual([2, 2]);
    await eva.call(`DELETE /my-connections/${data.id}`);
    expect([await seenBy(coach), await seenBy(editor)]).toEqual([0, 0]);
    for (const { route, body } of given.requests) {
      expect((await eva.call(route, body)).status).toBe(200);
    }
    const left = server.database
      .selectFrom('records')
      .select('type')
      .where('data', 'like', '%hers%');
    expect(await left.execute()).toEqual([]);
  });

  test('what she plans after the end is no longer her coach’s business', async () => {
    const { coach, eva, editor, emails, athlete, path } = await openProfile();
    const { data } = (await coach.call(`POST ${path}/invite`, { email: emails[1] })).body;
    await eva.call(`POST /my-connections/${data.id}/accept`);
    const past = newRow({ name: 'Past', event_date: '2026-01-10' });
    const coming = newRow({ name: 'Coming', event_date: '2026-01-10', end_date: '2199-01-10' });
    await eva.sync({
      events: [past, coming],
      event_athletes: [past, coming].map(({ id: event_id }) =>
        newRow({ event_id, athlete_id: athlete.id }),
      ),
    });
    const seenBy = async (device: Device) => {
      device.forget();
      const { events = [] } = (await device.sync()).changes;
      return events.flatMap(({ name }) => name ?? []).sort();
    };
    expect(await seenBy(coach)).toEqual(['Coming', 'Past']);
    await eva.call(`DELETE /my-connections/${data.id}`);
    expect([await seenBy(coach), await seenBy(editor)]).toEqual([['Past'], ['Past']]);
    expect(await seenBy(eva)).toEqual(['Coming', 'Past']);
  });

  test('a weight that stands in the profile alone ends with the connection', async () => {
    const { coach, eva, emails, athlete, path } = await openProfile();
    const { data } = (await coach.call(`POST ${path}/invite`, { email: emails[1] })).body;
    await eva.call(`POST /my-connections/${data.id}/accept`);
    await eva.sync();
    expect((await eva.sync({ athletes: [{ ...athlete, weight: 57.25 }] })).reasons).toEqual([]);
    expect(await athleteOf(coach)).toMatchObject({ weight: null });
    await eva.call(`DELETE /my-connections/${data.id}`);
    expect(await athleteOf(coach)).toMatchObject({ weight: null, firstname: 'Eva' });
    const left = server.database.selectFrom('records').select('type');
    expect(await left.where('data', 'like', '%57.25%').execute()).toEqual([]);
  });

  test('whoever leaves a coach while she restricts his access can end the restriction, and he reads nothing', async () => {
    const { coach, eva, editor, emails, athlete, path } = await openProfile();
    const { data } = (await coach.call(`POST ${path}/invite`, { email: emails[1] })).body;
    await eva.call(`POST /my-connections/${data.id}/accept`);
    await eva.call('POST /consent/restriction', { purposes: ['coach_access'] });
    const written = { athlete_id: athlete.id, notes: 'hers' };
    const { reasons } = await eva.sync({
      diary_entries: [newRow({ ...written, entry_date: '2026-06-01', entry_type: 'note' })],
      shooting_sessions: [newRow({ ...written, session_date: '2026-06-01' })],
    });
    expect(reasons).toEqual([]);
    await eva.call(`DELETE /my-connections/${data.id}`);
    await eva.call('DELETE /consent/restriction');
    const seenBy = async (device: Device) => {
      device.forget();
      return JSON.stringify((await device.sync()).changes);
    };
    for (const device of [coach, editor]) expect(await seenBy(device)).not.toContain('hers');
    expect(await seenBy(coach)).toContain('Malá');
    const deletion = { password, confirm_deletion: true };
    expect((await eva.call('DELETE /auth/account', deletion)).status).toBe(200);
    for (const device of [coach, editor]) expect(await seenBy(device)).not.toContain('hers');
  });

  test('where she has written nothing, the coach’s assistants see the profile again after the restriction', async () => {
    const { coach, eva, editor, emails, path } = await openProfile();
    const { data } = (await coach.call(`POST ${path}/invite`, { email: emails[1] })).body;
    await eva.call(`POST /my-connections/${data.id}/accept`);
    await eva.call('POST /consent/restriction', { purposes: ['coach_access'] });
    await eva.call(`DELETE /my-connections/${data.id}`);
    expect(await athleteOf(editor)).toBeUndefined();
    await eva.call('DELETE /consent/restriction');
    expect(await athleteOf(editor)).toMatchObject({ lastname: 'Malá' });
  });

  test('what the athlete withheld stays so after the end', async () => {
    const { coach, eva, stranger, emails, athlete, path } = await openProfile();
    const invite = async (email: string) => {
      await server.database.deleteFrom('request_limits').execute();
      return coach.call(`POST ${path}/invite`, { email });
    };
    const { data } = (await invite(emails[1])).body;
    await eva.call(`POST /my-connections/${data.id}/accept`);
    const night = newRow({ athlete_id: athlete.id, date: '2026-01-10', source: 'manual' });
    await eva.sync({ daily_sleeps: [night] });
    const nights = async () => {
      coach.forget();
      const { daily_sleeps = [] } = (await coach.sync()).changes;
      return daily_sleeps.filter(({ deleted_at }) => !deleted_at).length;
    };
    expect(await nights()).toBe(0);
    await eva.call(`DELETE /my-connections/${data.id}`);
    expect(await nights()).toBe(0);
    expect(await athleteOf(coach)).toMatchObject({
      ...{ is_owner: true, has_account: false, has_full_access: false },
    });
    expect((await coach.call(`GET ${path}`)).body).toEqual({ connection: null });

    // A second account of the coach would see all.
    expect((await invite(emails[3])).status).toBe(409);
    const again = (await invite(emails[1])).body.data;
    expect((await stranger.call(`POST /my-connections/${again.id}/accept`)).status).toBe(404);
    await eva.call(`POST /my-connections/${again.id}/accept`);
    eva.forget();
    expect((await eva.sync()).changes.daily_sleeps).toMatchObject([night]);
    await eva.call(`DELETE /my-connections/${again.id}`);
    const deletion = { password, confirm_deletion: true, ownership_transfers: [] };
    expect((await eva.call('DELETE /auth/account', deletion)).status).toBe(200);
    const left = await server.database
      .selectFrom('records')
      .select('data')
      .where('id', '=', night.id)
      .execute();
    expect(left).toEqual([{ data: '{}' }]);
  });
});
