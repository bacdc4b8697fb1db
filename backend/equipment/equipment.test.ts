/** @jest-environment node */
import { makeShootingSession, makeShot } from '@/testing/factories';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { openDevice } from '../testing/openDevice';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, signIn, signInTwo } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  let people: Awaited<ReturnType<typeof signInTwo>>;

  beforeAll(async () => {
    server = await database.startServer();
    people = await signInTwo(server);
  });

  test('tells how much an item was used, whoever recorded it', async () => {
    const { other, phone, laptop } = people;
    const [rifle, skis, ida, jan] = [
      newRow({ type: 'rifle', name: 'Race' }),
      newRow({ type: 'skis' }),
      newRow(),
      newRow(),
    ];
    await phone.sync({ equipment: [rifle, skis], athletes: [ida] });
    const read = (id: string, device = phone) => device.call(`GET /equipment/${id}`);
    expect((await read(rifle.id, laptop)).status).toBe(404);
    expect((await read(rifle.id)).body.data).toMatchObject({
      ...rifle,
      is_shared: false,
      rounds_since_service: 0,
      usage: { sessions: 0, shots: 0, last_used: null },
    });

    await shareItem(server, 'equipment', rifle.id, other);
    await laptop.sync({ athletes: [jan] });
    const session = (
      athlete: object,
      session_date: string,
      count: number,
      item: { id: string } = rifle,
    ) =>
      newRow({
        ...{ athlete_id: Reflect.get(athlete, 'id'), session_date, equipment_id: item.id },
        shots: Array.from({ length: count }, () => newRow()),
      });
    const deleted = session(ida, '2026-01-09', 7);
    await phone.sync({
      shooting_sessions: [
        session(ida, '2026-01-05', 10),
        session(ida, '2026-01-06', 5),
        session(ida, '2026-01-06', 3, skis),
        deleted,
      ],
    });
    await phone.sync({ shooting_sessions: [{ id: deleted.id, deleted: true }] });
    await laptop.sync({ shooting_sessions: [session(jan, '2026-01-07', 2)] });
    const usage = { sessions: 3, shots: 17, last_used: '2026-01-07' };
    expect((await read(rifle.id, laptop)).body.data).toMatchObject({
      is_shared: true,
      shared_permission: 'view',
      owner_name: 'Jana',
      rounds_since_service: 17,
      usage,
    });
    expect((await read(skis.id)).body.data).toMatchObject({
      rounds_since_service: null,
      usage: { sessions: 1, shots: 3 },
    });

    const service = (service_date: string, resets_rounds: boolean) =>
      newRow({ equipment_id: rifle.id, service_date, resets_rounds });
    const equipment_maintenance = [
      service('2026-01-01', true),
      service('2026-01-05', true),
      service('2026-01-06', false),
      // Booked: a barrel that is still in the shop takes no rounds off the old one.
      service('9999-01-01', true),
    ];
    await phone.sync({ equipment_maintenance });
    expect((await read(rifle.id)).body.data).toMatchObject({ rounds_since_service: 7, usage });
  });

  test('athletes read what they carry, as long as they do', async () => {
    const { other, phone, laptop } = people;
    const [rifle, ida] = [newRow({ type: 'rifle', name: 'Lent' }), newRow({ firstname: 'Ida' })];
    const link = newRow({ equipment_id: rifle.id, athlete_id: ida.id });
    await phone.sync({ equipment: [rifle], athletes: [ida] });
    await connectAthlete(server, ida.id, other);
    const read = () => laptop.call(`GET /equipment/${rifle.id}`);
    expect((await read()).status).toBe(404);

    await phone.sync({ athlete_equipment: [link] });
    expect((await read()).body.data).toMatchObject({ name: 'Lent', shared_permission: 'view' });
    await laptop.sync({ equipment: [{ id: rifle.id, deleted: true }] });
    expect((await read()).status).toBe(404);
    const { changes } = await phone.sync();
    expect(changes.athlete_equipment).toContainEqual(
      expect.objectContaining({ id: link.id, deleted_at: expect.any(String) }),
    );
  });

  test('whoever an item is no longer shared with lends it to nobody', async () => {
    const { other, phone, laptop } = people;
    const [rifle, ida] = [newRow({ type: 'rifle' }), newRow()];
    const athlete = await createUser(server, 'Ida');
    const device = await signIn(server, athlete);
    const lend = () => newRow({ equipment_id: rifle.id, athlete_id: ida.id });
    await phone.sync({ equipment: [rifle] });
    await laptop.sync({ athletes: [ida] });
    await connectAthlete(server, ida.id, athlete);
    await shareItem(server, 'equipment', rifle.id, other);
    expect((await laptop.sync({ athlete_equipment: [lend()] })).reasons).toEqual([]);
    const read = async () => (await device.call(`GET /equipment/${rifle.id}`)).status;
    expect(await read()).toBe(200);
    await phone.call(`DELETE /equipment/${rifle.id}/share/${other.id}`);
    expect(await read()).toBe(404);
    await device.sync({ shooting_sessions: [newRow({ athlete_id: ida.id, shots: [newRow()] })] });
    const { usage } = (await phone.call(`GET /equipment/${rifle.id}`)).body.data;
    expect(usage).toMatchObject({ sessions: 0 });
    // The owner can do it instead.
    await shareItem(server, 'athlete', ida.id, people.coach, 'edit');
    expect((await phone.sync({ athlete_equipment: [lend()] })).reasons).toEqual([]);
    expect(await read()).toBe(200);
  });

  test('sessions from before the server knew their rifles by a column count, too', async () => {
    const stored = () =>
      server.database
        .selectFrom('records')
        .select(['id', 'lookup'])
        .where('type', '=', 'shooting_session')
        .orderBy('id')
        .execute();
    const before = await stored();
    expect(before.filter(({ lookup }) => lookup)).toHaveLength(5);
    await server.database
      .updateTable('records')
      .set({ lookup: null })
      .where('type', '=', 'shooting_session')
      .execute();
    await server.database
      .deleteFrom('migrations')
      .where('name', '=', 'sessions by their equipment')
      .execute();
    await database.startServer();
    expect(await stored()).toEqual(before);
  });

  test('rounds count that an assistant records, who doesn’t see the rifle', async () => {
    const { other, phone, laptop } = people;
    const [ida, jan] = [newRow({ firstname: 'Ida' }), newRow({ firstname: 'Jan' })];
    const rifle = newRow({ type: 'rifle', name: 'Race' });
    const assigned_date = '2026-01-10';
    const link = newRow({ equipment_id: rifle.id, athlete_id: ida.id, assigned_date });
    await phone.sync({ equipment: [rifle], athletes: [ida, jan], athlete_equipment: [link] });
    for (const { id } of [ida, jan]) await shareItem(server, 'athlete', id, other, 'edit');
    const assistant = openDevice(server);
    await assistant.signIn(other.email);
    await assistant.sync();
    const session = makeShootingSession(newRow({ athlete_id: ida.id, equipment_id: null }));
    const shots = [1, 2].map(() => makeShot(newRow({ shooting_session_id: session.id })));
    await assistant.storage.addShootingSession(session, shots.slice(0, 1));
    // From the day before she got it, and sent only now.
    const earlier = { athlete_id: ida.id, session_date: '2026-01-09' };
    await phone.sync({ shooting_sessions: [newRow({ ...earlier, shots: [newRow()] })] });
    await assistant.sync();
    const [stored] = await assistant.storage.getShootingSessions();
    // The recorder goes on with the session as it was begun.
    const shown = { session: { ...session, revision: stored!.revision }, shots: shots.slice(0, 1) };
    await assistant.storage.addShootingSession({ ...shown.session, notes: 'Calm' }, shots, shown);
    expect(await assistant.sync()).toEqual({ success: true, conflicts: [] });
    // Taken for somebody else's at first.
    const mistaken = newRow({ athlete_id: jan.id, shots: [newRow()] });
    await laptop.sync({ shooting_sessions: [mistaken] });
    await laptop.sync({ shooting_sessions: [{ ...mistaken, athlete_id: ida.id }] });
    const { usage } = (await phone.call(`GET /equipment/${rifle.id}`)).body.data;
    expect(usage).toMatchObject({ sessions: 2, shots: 3 });
  });

  test('a second hand-over of the same item to the same athlete is answered as deleted', async () => {
    const { coach, phone } = people;
    const tablet = await signIn(server, coach);
    const [rifle, ida] = [newRow(), newRow()];
    const link = { equipment_id: rifle.id, athlete_id: ida.id };
    const [first, second] = [newRow(link), newRow(link)];
    await phone.sync({ equipment: [rifle], athletes: [ida], athlete_equipment: [first] });
    const { reasons, changes } = await tablet.sync({ athlete_equipment: [second] });
    expect(reasons).toEqual([]);
    const links = changes.athlete_equipment!.filter(
      ({ equipment_id, id }) => equipment_id === rifle.id || id === second.id,
    );
    expect(links.map(({ id, deleted_at }) => [id, Boolean(deleted_at)]).sort()).toEqual(
      [
        [first.id, false],
        [second.id, true],
      ].sort(),
    );
  });

  test.each([
    { item: 'view', athlete: 'edit', mayHandOut: true },
    { item: 'edit', athlete: 'view', mayHandOut: true },
    { item: 'view', athlete: 'view', mayHandOut: false },
  ] as const)('whoever may $item an item and $athlete an athlete: $mayHandOut', async (rights) => {
    const { other, phone, laptop } = people;
    const [rifle, ida] = [newRow(), newRow()];
    await phone.sync({ equipment: [rifle], athletes: [ida] });
    await shareItem(server, 'equipment', rifle.id, other, rights.item);
    await shareItem(server, 'athlete', ida.id, other, rights.athlete);
    const link = newRow({ equipment_id: rifle.id, athlete_id: ida.id });
    const { reasons } = await laptop.sync({ athlete_equipment: [link] });
    expect(reasons).toEqual(rights.mayHandOut ? [] : ['unauthorized_equipment']);

    if (!rights.mayHandOut) await phone.sync({ athlete_equipment: [link] });
    await phone.sync();
    await laptop.sync({ athlete_equipment: [{ id: link.id, deleted: true }] });
    const { athlete_equipment = [] } = (await phone.sync()).changes;
    expect(athlete_equipment.map(({ id }) => id)).toEqual(rights.mayHandOut ? [link.id] : []);
  });

  test('what an editor changed counts, though they remove the item before it was sent', async () => {
    const { other, phone } = people;
    const rifle = newRow({ type: 'rifle', name: 'Race' });
    await phone.sync({ equipment: [rifle] });
    await shareItem(server, 'equipment', rifle.id, other, 'edit');
    const editor = openDevice(server);
    await editor.signIn(other.email);
    await editor.sync();
    const retired_at = '2026-02-01T10:00:00.000Z';
    await editor.storage.updateEquipment(rifle.id, { retired_at });
    await editor.storage.deleteEquipment(rifle.id);
    expect(await editor.sync()).toEqual({ success: true, conflicts: [] });
    expect(editor.state.equipment.map(({ id }) => id)).not.toContain(rifle.id);
    const { equipment = [] } = (await phone.sync()).changes;
    expect(equipment).toEqual([expect.objectContaining({ ...rifle, retired_at })]);
  });
});
