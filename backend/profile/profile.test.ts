/** @jest-environment node */
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { connectAthlete, shareItem } from '../testing/sharing';
import { signIn, signInTwo } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  test('set-up remembers the skipped steps, and ends', async () => {
    const { phone } = await signInTwo(server);
    const skip = (step_id: string) => phone.call('POST /user/setup/skip-step', { step_id });
    await skip('health_consent');
    for (let time = 1; time <= 2; time++) {
      const { user } = (await skip('create_athlete')).body;
      expect(user).toMatchObject({ needs_setup: true });
      expect(user.setup_skipped_steps).toEqual(['health_consent', 'create_athlete']);
    }
    expect((await skip('fly')).status).toBe(422);
    const { user } = (await phone.call('POST /user/setup/complete')).body;
    expect(user.needs_setup).toBe(false);
  });

  test('one’s own athlete is one that is owned or directly shared for editing', async () => {
    const { coach, other, phone, laptop } = await signInTwo(server);
    const tablet = await signIn(server, coach);
    const [first, second, inTeam] = [newRow(), newRow(), newRow()];
    const team = newRow();
    await phone.sync({
      athletes: [first, second, inTeam],
      teams: [team],
      athlete_teams: [newRow({ team_id: team.id, athlete_id: inTeam.id })],
    });
    await shareItem(server, 'athlete', first.id, other, 'view');
    await shareItem(server, 'athlete', second.id, other, 'edit');
    await shareItem(server, 'team', team.id, other, 'edit');
    const choose = async (device: typeof phone, { id }: { id: string }) =>
      (await device.call(`PUT /athletes/${id}/set-my-athlete`)).status;
    expect(await choose(laptop, first)).toBe(403);
    expect(await choose(laptop, inTeam)).toBe(403);
    expect(await choose(laptop, newRow())).toBe(404);
    expect(await choose(laptop, second)).toBe(204);

    expect(await choose(phone, first)).toBe(204);
    await tablet.sync();
    expect(await choose(phone, second)).toBe(204);
    const isMe = async (device: typeof phone) =>
      Object.fromEntries((await device.sync()).changes.athletes!.map((row) => [row.id, row.is_me]));
    expect(await isMe(tablet)).toEqual({ [first.id]: false, [second.id]: true });
    // Each user has their own mark, and it goes with the athlete.
    expect(await isMe(laptop)).toMatchObject({ [second.id]: true });
    laptop.forget();
    const { athletes = [] } = (await laptop.sync()).changes;
    // Who owns it and is it is told to those who share it.
    expect(athletes.filter((row) => row.has_account)).toMatchObject([{ id: second.id }]);
    await phone.call('DELETE /user/my-athlete');
    expect(await isMe(tablet)).toEqual({ [second.id]: false });
    await phone.sync({ athletes: [{ id: second.id, deleted: true }] });
    const mineOf = async () =>
      (await laptop.call('GET /auth/user')).body.user.my_athlete_id as string | null;
    expect(await mineOf()).toBeNull();

    // Nor can anybody be an athlete whom they no longer see.
    await shareItem(server, 'athlete', inTeam.id, other, 'edit');
    expect(await choose(laptop, inTeam)).toBe(204);
    await phone.sync({ teams: [{ id: team.id, deleted: true }] });
    await laptop.sync();
    expect(await mineOf()).toBe(inTeam.id);
    await server.database.deleteFrom('shares').where('item_id', '=', inTeam.id).execute();
    await laptop.sync();
    expect(await mineOf()).toBeNull();
  });

  test('only who has the athlete’s address can ask to be connected, and once', async () => {
    const { other, phone, laptop } = await signInTwo(server);
    const named = { firstname: 'Petr', lastname: 'Hora', gender: 'male' };
    const profile = newRow({ ...named, email: ` ${other.email.toUpperCase()}` });
    const stranger = newRow({ email: 'somebody@example.org' });
    await phone.sync({ athletes: [profile, stranger] });
    const discover = async () => (await laptop.call('GET /my-connections/discover')).body.data;
    const ask = ({ id }: { id: string }) =>
      laptop.call('POST /my-connections/request', { athlete_id: id });
    const { gender, ...names } = named;
    expect(await discover()).toEqual([
      { id: profile.id, ...names, full_name: 'Petr Hora', coach_name: 'Jana' },
    ]);
    expect((await ask(stranger)).status).toBe(404);
    const { data } = (await ask(profile)).body;
    expect(data).toMatchObject({
      athlete_id: profile.id,
      status: 'pending',
      initiated_by: 'athlete',
      athlete: { ...named, full_name: 'Petr Hora', coach: { name: 'Jana' } },
    });
    expect((await ask(profile)).body.data).toEqual(data);
    expect(await discover()).toEqual([]);
    const { changes } = await laptop.sync();
    expect(changes.athlete_connections).toEqual([data]);
    // Asking gives no access yet.
    expect(changes.athletes).toEqual([]);
  });

  test('the export holds what is the user’s, and no secrets', async () => {
    const { coach, other, phone, laptop } = await signInTwo(server);
    const [mine, shared] = [newRow({ firstname: 'Eva' }), newRow({ firstname: 'Jan' })];
    await phone.sync({
      athletes: [mine],
      diary_entries: [newRow({ athlete_id: mine.id, visibility: 'private', title: 'tired' })],
      daily_sleeps: [newRow({ athlete_id: mine.id, date: '2026-01-10' })],
    });
    await laptop.sync({
      athletes: [shared],
      diary_entries: [newRow({ athlete_id: shared.id, visibility: 'team', title: 'theirs' })],
    });
    await shareItem(server, 'athlete', shared.id, coach, 'edit');
    await shareItem(server, 'athlete', mine.id, other, 'view');
    await phone.sync({
      diary_entries: [newRow({ athlete_id: shared.id, visibility: 'team', title: 'helped' })],
    });
    await phone.call(`PUT /athletes/${mine.id}/set-my-athlete`);
    await phone.call('POST /consent/restriction', { purposes: ['health_sync'] });

    const { body } = await phone.call('GET /auth/export-data');
    expect(body.user).toMatchObject({ email: coach.email, name: 'Jana' });
    expect(body.athletes).toMatchObject([mine]);
    expect(body.diary_entries.map((entry: { title: string }) => entry.title).sort()).toEqual([
      'helped',
      'tired',
    ]);
    expect(body.daily_sleeps).toHaveLength(1);
    expect(body.shares).toMatchObject([{ shared_with: 'Petr', permission: 'view' }]);
    expect(JSON.stringify(body)).not.toMatch(/hash|token|scrypt/);
  });

  test('the export holds what the user recorded at somebody else’s event', async () => {
    const { coach, phone, laptop } = await signInTwo(server);
    const [athlete, event] = [newRow(), newRow()];
    const place = { athlete_id: athlete.id, event_id: event.id };
    await laptop.sync({
      athletes: [athlete],
      events: [event],
      event_athletes: [newRow(place)],
      shooting_sessions: [newRow(place)],
    });
    await shareItem(server, 'event', event.id, coach, 'edit');
    const recorded = newRow(place);
    await phone.sync({ shooting_sessions: [recorded] });
    const { body } = await phone.call('GET /auth/export-data');
    expect(body.shooting_sessions).toMatchObject([recorded]);
    expect(body.athletes).toEqual([]);
  });

  test('the export holds an athlete’s own place at her coach’s events and in the team, and nobody else’s', async () => {
    const { other, phone, laptop } = await signInTwo(server);
    const [eva, jan, event] = [newRow(), newRow(), newRow({ name: 'Cup' })];
    const team = newRow({ name: 'Juniors' });
    const entry = ({ id }: { id: string }, rank: number) =>
      newRow({ event_id: event.id, athlete_id: id, rank });
    const member = ({ id }: { id: string }) => newRow({ team_id: team.id, athlete_id: id });
    const [own, inTeam] = [entry(eva, 2), member(eva)];
    await phone.sync({
      athletes: [eva, jan],
      events: [event],
      event_athletes: [own, entry(jan, 1)],
      teams: [team, newRow({ name: 'Seniors' })],
      athlete_teams: [inTeam, member(jan)],
    });
    await connectAthlete(server, eva.id, other);
    await shareItem(server, 'team', team.id, other);
    for (const isShared of [false, true]) {
      if (isShared) await shareItem(server, 'event', event.id, other);
      const { body } = await laptop.call('GET /auth/export-data');
      expect(body.events).toMatchObject([{ name: 'Cup' }]);
      expect(body.event_athletes).toMatchObject([own]);
      expect(body.teams).toMatchObject([{ name: 'Juniors' }]);
      expect(body.athlete_teams).toMatchObject([inTeam]);
    }
  });

  test('the export holds what an athlete withholds on a profile that she has left', async () => {
    const { other, phone, laptop } = await signInTwo(server);
    const athlete = newRow();
    await phone.sync({ athletes: [athlete] });
    await connectAthlete(server, athlete.id, other);
    const ill = newRow({ athlete_id: athlete.id, state: 'ill', note: 'Fever' });
    const night = newRow({ athlete_id: athlete.id, date: '2026-01-10' });
    const entry = newRow({ athlete_id: athlete.id, visibility: 'private' });
    await laptop.sync({
      athlete_availabilities: [ill],
      daily_sleeps: [night],
      diary_entries: [entry],
    });
    const [connection] = (await laptop.call('GET /my-connections')).body.data;
    expect((await laptop.call(`DELETE /my-connections/${connection.id}`)).status).toBe(204);

    const { body } = await laptop.call('GET /auth/export-data');
    expect(body).toMatchObject({
      athletes: [],
      athlete_availabilities: [ill],
      daily_sleeps: [night],
      diary_entries: [entry],
    });
    const ofCoach = (await phone.call('GET /auth/export-data')).body;
    expect(JSON.stringify(ofCoach)).not.toMatch(/Fever|private/);
  });
});
