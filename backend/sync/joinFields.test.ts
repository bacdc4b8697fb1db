/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { type Device, openDevice } from '../testing/openDevice';
import { createUser, signIn } from '../testing/signIn';

const database = freshDatabase('SQLite');
const unsent = { is_dirty: true, synced_at: null };
const unsentRow = <Fields extends object>(fields: Fields) => ({
  id: randomUUID(),
  ...unsent,
  ...fields,
});

let server: Server;
let coach: { id: string; email: string };
let phone: Device;
let tablet: Device;
const event = { id: '' };
const athlete = { id: '' };

beforeAll(async () => {
  server = await database.startServer();
});

beforeEach(async () => {
  coach = await createUser(server, 'Jana');
  [phone, tablet] = [openDevice(server), openDevice(server)];
  Object.assign(event, unsentRow({ name: 'Sprint' }));
  Object.assign(athlete, unsentRow({ firstname: 'Eva' }));
  await (await signIn(server, coach)).sync({ events: [event], athletes: [athlete] });
  for (const device of [phone, tablet]) {
    await device.signIn(coach.email);
    await device.sync();
  }
});

async function exchange() {
  const conflicts = [];
  for (const device of [phone, tablet, phone]) conflicts.push(...(await device.sync()).conflicts);
  return conflicts;
}

const entryOf = (fields: object) =>
  unsentRow({ event_id: event.id, athlete_id: athlete.id, ...fields });

test('an athlete entered on two devices has one entry, with what both of them know', async () => {
  const first = entryOf({ bib_number: '7', is_finished: false });
  const second = entryOf({ bib_number: '12', start_time: '10:00', is_finished: true });
  await phone.storage.addEventAthlete(first);
  await tablet.storage.addEventAthlete(second);
  await phone.sync();
  // The coach goes on typing while the second entry is on its way.
  const { send } = tablet.http;
  tablet.http.send = async (url, request) => {
    tablet.http.send = send;
    await tablet.storage.updateEventAthlete(second.id, { start_time: '10:30', rank: 3 });
    return send(url, request);
  };
  await tablet.sync();
  expect(await exchange()).toEqual([]);
  for (const { state } of [phone, tablet]) {
    expect(state.eventAthletes).toHaveLength(1);
    expect(state.eventAthletes).toMatchObject([
      { id: first.id, bib_number: '7', start_time: '10:30', is_finished: true, rank: 3 },
    ]);
  }
});

test('bib and time set on two devices both stay, and the same field set twice is asked about', async () => {
  const entry = entryOf({ bib_number: null, start_time: null });
  await phone.storage.addEventAthlete(entry);
  await exchange();
  await phone.storage.updateEventAthlete(entry.id, { bib_number: '7' });
  await tablet.storage.updateEventAthlete(entry.id, { start_time: '10:00' });
  await tablet.storage.updateEventAthlete(entry.id, { start_time: '10:30' });
  expect(await exchange()).toEqual([]);
  const both = { bib_number: '7', start_time: '10:30' };
  expect(phone.state.eventAthletes).toMatchObject([both]);
  expect(tablet.state.eventAthletes).toMatchObject([both]);

  await phone.storage.updateEventAthlete(entry.id, { bib_number: '8', rank: 1 });
  await tablet.storage.updateEventAthlete(entry.id, { bib_number: '9' });
  await phone.sync();
  const { conflicts } = await tablet.sync();
  expect(conflicts).toMatchObject([{ reason: 'modified_on_server', server: { bib_number: '8' } }]);
  await tablet.syncService.resolveConflict(conflicts[0]!, 'keep_local');
  expect(await exchange()).toEqual([]);
  for (const { state } of [phone, tablet]) {
    expect(state.eventAthletes).toMatchObject([{ bib_number: '9', rank: 1 }]);
  }
});

test('athletes put into a zeroing cell and taken out of it on two devices', async () => {
  const group = unsentRow({ event_id: event.id, name: 'Zeroing', rows: 1, columns: 1 });
  const cell = unsentRow({
    zeroing_group_id: group.id,
    row: 0,
    column: 0,
    athlete_ids: ['a', 'b'],
  });
  await phone.storage.addZeroingGroup(group);
  await phone.storage.addZeroingCell(cell);
  await exchange();
  await phone.storage.updateZeroingCell(cell.id, { athlete_ids: ['b', 'c'] });
  await tablet.storage.updateZeroingCell(cell.id, { athlete_ids: ['a', 'b', 'd'] });
  await tablet.storage.updateZeroingCell(cell.id, { athlete_ids: ['a', 'd'] });
  expect(await exchange()).toEqual([]);
  for (const { state } of [phone, tablet]) {
    expect(state.zeroingCells).toMatchObject([{ athlete_ids: ['c', 'd'] }]);
  }
});

test('links and logs that there is only one of', async () => {
  const device = await signIn(server, coach);
  const athlete_id = athlete.id;
  const [team, rifle, session] = [unsentRow({}), unsentRow({}), unsentRow({})];
  const plan = unsentRow({ athlete_id, weeks: [unsentRow({ planned_sessions: [session] })] });
  await device.sync({ teams: [team], equipment: [rifle], training_plans: [plan] });
  const links = {
    athlete_teams: { athlete_id, team_id: team.id },
    athlete_equipment: { athlete_id, equipment_id: rifle.id },
    plan_completions: { planned_session_id: session.id },
  };
  for (const [list, link] of Object.entries(links)) {
    const [first, second] = [
      unsentRow({ ...link, notes: null }),
      unsentRow({ ...link, notes: 'new' }),
    ];
    await device.sync({ [list]: [first] });
    const { changes, reasons } = await device.sync({ [list]: [second] });
    expect(reasons).toEqual([]);
    expect(changes[list]).toHaveLength(2);
    expect(changes[list]).toEqual(
      expect.arrayContaining([
        expect.objectContaining({ id: first.id, notes: 'new' }),
        expect.objectContaining({ id: second.id, deleted_at: expect.any(String) }),
      ]),
    );
  }
});
