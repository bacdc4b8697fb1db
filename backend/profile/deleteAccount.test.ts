/** @jest-environment node */
import type { Server } from '../createServer';
import { changeLimit } from '../http/largeReads';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, password, signIn } from '../testing/signIn';
import { tablesWith } from '../testing/tablesWith';
import { usersTables } from './deleteAccount';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  test('no table with rows of users is forgotten', async () => {
    const tables = await server.database.introspection.getTables();
    const ofUsers = tables.filter(({ columns }) => columns.some(({ name }) => name === 'user_id'));
    expect([...usersTables].sort()).toEqual(ofUsers.map(({ name }) => name).sort());
  });

  test('an account goes with all that nobody else keeps', async () => {
    const [coach, connected, assistant, teammate] = await Promise.all(
      ['Leaver', 'Eva', 'Petr', 'Iva'].map((name) => createUser(server, name)),
    );
    const phone = await signIn(server, coach!);
    const athletes = {
      connected: newRow({ firstname: 'Eva', lastname: 'Malá' }),
      shared: newRow({ firstname: 'Jan', lastname: 'Kos' }),
      inTeam: newRow({ firstname: 'Ida', lastname: 'Lišková' }),
      alone: newRow({ firstname: 'Gone', lastname: 'Entirely', email: 'gone@example.org' }),
    };
    const [event, team, rifle] = [newRow({ name: 'Gone' }), newRow(), newRow({ name: 'Gone' })];
    const lent = newRow({ name: 'Her rifle' });
    const ofAthlete = ({ id }: { id: string }, fields: object) =>
      newRow({ athlete_id: id, ...fields });
    await phone.sync({
      athletes: Object.values(athletes),
      events: [event],
      teams: [team],
      equipment: [rifle, lent],
      athlete_equipment: [
        ofAthlete(athletes.connected, { equipment_id: lent.id }),
        ofAthlete(athletes.alone, { equipment_id: rifle.id }),
      ],
      equipment_maintenance: [newRow({ equipment_id: lent.id, service_type: 'New barrel' })],
      athlete_teams: [ofAthlete(athletes.inTeam, { team_id: team.id })],
      shooting_sessions: [
        ofAthlete(athletes.shared, { event_id: event.id, notes: 'kept' }),
        ofAthlete(athletes.alone, { notes: 'Gone' }),
      ],
      diary_entries: [
        ofAthlete(athletes.shared, { visibility: 'team', title: 'kept' }),
        ofAthlete(athletes.shared, { visibility: 'private', title: 'Gone' }),
        ofAthlete(athletes.alone, { visibility: 'team', title: 'Gone' }),
      ],
      training_plans: [newRow({ name: 'Gone', weeks: [] })],
    });
    const own = await signIn(server, connected!);
    // Made when she signed up, before the coach connected his.
    const earlier = newRow({ firstname: 'Eva' });
    await own.sync({ athletes: [earlier] });
    await own.call(`PUT /athletes/${earlier.id}/set-my-athlete`);
    await connectAthlete(server, athletes.connected.id, connected!);
    await shareItem(server, 'athlete', athletes.shared.id, assistant!, 'edit');
    await shareItem(server, 'event', event.id, assistant!);
    await shareItem(server, 'team', team.id, teammate!);
    const tablet = await signIn(server, assistant!);
    await tablet.sync();

    const nameOf = ({ id, firstname, lastname }: Record<string, unknown>) => ({
      id,
      firstname,
      lastname,
    });
    const personOf = (user: { id: string; email: string }, name: string) => ({
      user_id: user.id,
      name,
      email: user.email,
    });
    const preview = (await phone.call('GET /auth/account/deletion-preview')).body;
    expect(preview).toEqual({
      auto_transfer: [{ ...nameOf(athletes.connected), new_owner: personOf(connected!, 'Eva') }],
      needs_selection: expect.arrayContaining([
        { ...nameOf(athletes.shared), shared_with: [personOf(assistant!, 'Petr')] },
        { ...nameOf(athletes.inTeam), shared_with: [personOf(teammate!, 'Iva')] },
      ]),
      will_be_deleted: [{ ...nameOf(athletes.alone), is_guest: false }],
      total_athletes: 4,
    });

    const remove = (heir: string, typed = password) =>
      phone.call('DELETE /auth/account', {
        password: typed,
        confirm_deletion: true,
        ownership_transfers: [{ athlete_id: athletes.shared.id, new_owner_id: heir }],
      });
    expect((await remove(assistant!.id, 'guess')).body.errors.password).toHaveLength(1);
    expect((await remove(teammate!.id)).body.errors.ownership_transfers).toHaveLength(1);
    expect((await phone.call('GET /auth/user')).status).toBe(200);

    expect((await remove(assistant!.id)).status).toBe(200);
    // The answer may be lost: then the device asks again.
    expect((await remove(assistant!.id)).status).toBe(200);
    expect((await remove(assistant!.id, 'guess')).status).toBe(401);
    // Their other devices forget what they keep.
    expect(await phone.call('GET /auth/user')).toMatchObject({
      status: 401,
      body: { error_code: 'ACCOUNT_DELETED' },
    });

    for (const trace of ['Leaver', 'Gone', 'gone@', 'Entirely', 'Lišková']) {
      expect(await tablesWith(server, trace)).toEqual([]);
    }
    // Nor do the counts of tries, which last for minutes.
    expect(await tablesWith(server, coach!.email)).toEqual([]);
    const { changes } = await tablet.sync();
    expect(changes.athletes).toMatchObject([{ id: athletes.shared.id, is_owner: true }]);
    expect(changes.events).toEqual([{ id: event.id, deleted_at: expect.any(String) }]);
    tablet.forget();
    const all = (await tablet.sync()).changes;
    expect(all.shooting_sessions).toMatchObject([{ notes: 'kept', event_id: null }]);
    expect(all.diary_entries).toMatchObject([{ title: 'kept' }]);
    expect((await tablet.sync({ athletes: [athletes.shared] })).reasons).toEqual([]);

    // The profile with her training, which her home tab showed, is still the one.
    const { athletes: hers, ...others } = (await own.sync()).changes;
    expect(others).toMatchObject({
      equipment: [{ id: lent.id, user_id: connected!.id }],
      athlete_equipment: [{ equipment_id: lent.id }],
      equipment_maintenance: [{ service_type: 'New barrel' }],
    });
    expect(hers).toHaveLength(2);
    expect(hers).toEqual(
      expect.arrayContaining([
        expect.objectContaining({ id: athletes.connected.id, is_me: true, is_owner: true }),
        expect.objectContaining({ id: earlier.id, is_me: false }),
      ]),
    );
  });

  test.each([
    { purposes: ['marketing'], left: ['weight', 'his', 'hers'] },
    { purposes: ['coach_access'], left: ['his'] },
  ])('of an athlete who had restricted $purposes the coach then sees $left', async (given) => {
    const [coach, athleteUser] = [
      await createUser(server, 'Jana'),
      await createUser(server, 'Eva'),
    ];
    const phone = await signIn(server, coach);
    const athlete = newRow();
    const weight = { metric_type: 'weight', value: 61.5, measured_at: '2026-01-10T07:00' };
    const entry = (title: string) =>
      newRow({ athlete_id: athlete.id, title, entry_date: '2026-01-10', visibility: 'coach' });
    await phone.sync({
      athletes: [athlete],
      fitness_metrics: [newRow({ athlete_id: athlete.id, ...weight })],
      diary_entries: [entry('his')],
    });
    await connectAthlete(server, athlete.id, athleteUser);
    const own = await signIn(server, athleteUser);
    await own.sync({ diary_entries: [entry('hers')] });
    await own.call('POST /consent/restriction', { purposes: given.purposes });
    const deletion = { password, confirm_deletion: true };
    expect((await own.call('DELETE /auth/account', deletion)).status).toBe(200);

    phone.forget();
    const { athletes, fitness_metrics = [], diary_entries = [] } = (await phone.sync()).changes;
    expect(athletes).toMatchObject([{ id: athlete.id }]);
    const live = [...fitness_metrics, ...diary_entries].filter(({ deleted_at }) => !deleted_at);
    const left = live.map(({ metric_type, title }) => metric_type ?? title);
    expect(left.sort()).toEqual(given.left.toSorted());
  });

  test.each([
    { owner: 'herself', isConnected: false },
    { owner: 'her coach', isConnected: true },
  ])('an athlete whose profile belongs to $owner leaves nothing of her health', async (given) => {
    const [coach, athleteUser] = [
      await createUser(server, 'Jana'),
      await createUser(server, 'Eva'),
    ];
    const [phone, own] = [await signIn(server, coach), await signIn(server, athleteUser)];
    const athlete = newRow({ gender: 'female' });
    await (given.isConnected ? phone : own).sync({ athletes: [athlete] });
    if (given.isConnected) await connectAthlete(server, athlete.id, athleteUser);
    else {
      await own.call(`PUT /athletes/${athlete.id}/set-my-athlete`);
      await shareItem(server, 'athlete', athlete.id, coach);
    }
    await own.sync();
    const ofAthlete = (fields: object) => newRow({ athlete_id: athlete.id, ...fields });
    const { reasons } = await own.sync({
      athletes: [{ ...athlete, weight: 61.5, health_sharing_settings: { share_sleep: true } }],
      diary_entries: [ofAthlete({ visibility: 'coach' })],
      daily_sleeps: [ofAthlete({ date: '2026-01-10' })],
      fitness_metrics: [ofAthlete({ metric_type: 'weight', value: 61.5 })],
      female_cycles: [ofAthlete({ start_date: '2026-01-02' })],
      female_cycle_bbt: [ofAthlete({ date: '2026-01-02', temperature: 36.5 })],
      athlete_availabilities: [ofAthlete({ state: 'ill', starts_on: '2026-01-10' })],
    });
    expect(reasons).toEqual([]);
    const left = await own.call('DELETE /auth/account', {
      password,
      confirm_deletion: true,
      ownership_transfers: given.isConnected
        ? []
        : [{ athlete_id: athlete.id, new_owner_id: coach.id }],
    });
    expect(left.status).toBe(200);

    phone.forget();
    const { changes } = await phone.sync();
    const live = Object.entries(changes).flatMap(([list, rows]) =>
      rows.some(({ deleted_at, athlete_id }) => athlete_id && !deleted_at) ? list : [],
    );
    expect(live).toEqual(['diary_entries']);
    // Nor does her leave outlast her: others would go on reading her load.
    expect(changes.athletes).toMatchObject([
      { is_owner: true, weight: null, health_sharing_settings: null },
    ]);
  });

  test('a coach of many years can leave, however much was shot in the events', async () => {
    const [coach, heir] = [await createUser(server, 'Jana'), await createUser(server, 'Petr')];
    const phone = await signIn(server, coach);
    const athlete = newRow();
    const events = [newRow({ name: 'Race' }), newRow({ name: 'Camp' })];
    const shot = (event: { id: string }) =>
      newRow({ athlete_id: athlete.id, event_id: event.id, notes: 'x'.repeat(90_000) });
    const shooting_sessions = events.map(shot);
    await phone.sync({ athletes: [athlete], events, shooting_sessions });
    await shareItem(server, 'athlete', athlete.id, heir);
    const usual = { ...changeLimit };
    changeLimit.bytes = 150_000;
    const ownership_transfers = [{ athlete_id: athlete.id, new_owner_id: heir.id }];
    const { status } = await phone
      .call('DELETE /auth/account', { password, confirm_deletion: true, ownership_transfers })
      .finally(() => Object.assign(changeLimit, usual));
    expect(status).toBe(200);
    const { changes } = await (await signIn(server, heir)).sync();
    expect(changes.shooting_sessions!.map(({ event_id }) => event_id)).toEqual([null, null]);
  });
});
