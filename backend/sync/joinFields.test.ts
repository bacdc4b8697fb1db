/** @jest-environment node */

import { randomUUID } from 'node:crypto';
import type { EventAthlete } from '@/features/events/model/eventAthlete';
import { HEALTH_SHARING_KEYS, type HealthSharingKey } from '@/features/health/model/healthSharing';
import type { Shot } from '@/features/shooting/model/shot';
import { questionsOf } from '@/server/sync/questionsOf';
import {
  makeAthlete,
  makeDiaryActivity,
  makeDiaryEntry,
  makeEquipment,
  makeEvent,
  makeShootingSession,
  makeShot,
  makeTeam,
} from '@/testing/factories';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { type Device, openDevice } from '../testing/openDevice';
import { shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';
import { joinFields } from './joinFields';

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

test.each([
  { made: 'before', created_at: '2026-01-09T08:00:00.000Z', bib_number: '7' },
  { made: 'after', created_at: '2026-01-09T10:00:00.000Z', bib_number: '12' },
])(
  'of two entries of an athlete the later values count: $made',
  async ({ created_at, bib_number }) => {
    const at = '2026-01-09T09:00:00.000Z';
    const first = entryOf({ bib_number: '7', is_finished: false, notes: 'Ill?', created_at: at });
    const details = { bib_number: '12', notes: null, start_time: '10:00', is_finished: true };
    const second = entryOf({ ...details, created_at });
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
        {
          id: first.id,
          bib_number,
          notes: 'Ill?',
          start_time: '10:30',
          is_finished: true,
          rank: 3,
        },
      ]);
    }
  },
);

test('nobody is asked about a finish that was noted for the wrong starter and taken back meanwhile', async () => {
  const entry = unsentRow({ event_id: event.id, athlete_id: athlete.id });
  await phone.storage.addEventAthlete(entry as EventAthlete);
  await exchange();
  const finish = { finish_time_ms: 90_000, is_finished: true };
  await phone.storage.updateEventAthlete(entry.id, finish);
  await phone.sync();
  await phone.storage.updateEventAthlete(entry.id, { finish_time_ms: null, is_finished: false });
  await phone.sync();
  await tablet.storage.updateEventAthlete(entry.id, { ...finish, finish_time_ms: 95_000 });
  expect(await exchange()).toEqual([]);
  for (const { state } of [phone, tablet]) {
    expect(state.eventAthletes).toMatchObject([{ finish_time_ms: 95_000, is_finished: true }]);
  }
});

test('bib and time set on two devices both stay', async () => {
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
});

describe('a bib that two coaches have changed', () => {
  const entry = { id: '' };
  const shown = (device: Device) => device.state.eventAthletes[0];

  beforeEach(async () => {
    Object.assign(entry, entryOf({ bib_number: '7', rank: null }));
    await phone.storage.addEventAthlete(entry as EventAthlete);
    await exchange();
    await phone.storage.updateEventAthlete(entry.id, { bib_number: '8', rank: 1 });
    await tablet.storage.updateEventAthlete(entry.id, { bib_number: '9', finish_time_ms: 60_000 });
    await phone.sync();
  });

  test('holds back neither the finish time noted with it nor what others write meanwhile', async () => {
    const { conflicts } = await tablet.sync();
    expect(conflicts).toMatchObject([
      { reason: 'modified_on_server', fields: ['bib_number'], server: { bib_number: '8' } },
    ]);
    expect(shown(tablet)).toMatchObject({ bib_number: '9', rank: 1, finish_time_ms: 60_000 });
    await phone.sync();
    expect(shown(phone)).toMatchObject({ bib_number: '8', rank: 1, finish_time_ms: 60_000 });

    // The time has been taken: it doesn't come back over a later one.
    await phone.storage.updateEventAthlete(entry.id, { finish_time_ms: null });
    await phone.sync();
    expect((await tablet.sync()).conflicts).toMatchObject([{ fields: ['bib_number'] }]);
    await phone.sync();
    for (const device of [phone, tablet]) expect(shown(device)?.finish_time_ms).toBeNull();
  });

  test.each([
    { strategy: 'keep_local', bib: '9' },
    { strategy: 'keep_server', bib: '8' },
    { strategy: 'discard', bib: '8' },
  ] as const)('is settled by $strategy, and all else stays', async ({ strategy, bib }) => {
    const { conflicts } = await tablet.sync();
    await tablet.storage.updateEventAthlete(entry.id, { notes: 'fell' });
    await phone.storage.updateEventAthlete(entry.id, { start_time: '10:00' });
    expect(await tablet.syncService.resolveConflict(conflicts[0]!, strategy)).toEqual({
      success: true,
    });
    expect(shown(tablet)).toMatchObject({ bib_number: bib, notes: 'fell' });
    expect(await exchange()).toEqual([]);
    const all = { bib_number: bib, rank: 1, finish_time_ms: 60_000, notes: 'fell' };
    for (const device of [phone, tablet]) {
      expect(shown(device)).toMatchObject({ ...all, start_time: '10:00' });
      expect(await device.pending()).toEqual([]);
    }
  });
});

test('a decision about one field says nothing about another that was edited meanwhile', async () => {
  const entry = entryOf({ bib_number: '7' });
  await phone.storage.addEventAthlete(entry);
  await exchange();
  await phone.storage.updateEventAthlete(entry.id, { bib_number: '8', notes: 'Ill?' });
  await tablet.storage.updateEventAthlete(entry.id, { bib_number: '9' });
  await phone.sync();
  const { send } = tablet.http;
  tablet.http.send = async (url, request) => {
    tablet.http.send = send;
    await tablet.storage.updateEventAthlete(entry.id, { notes: 'Late.' });
    return send(url, request);
  };
  const { conflicts } = await tablet.sync();
  expect(conflicts).toMatchObject([{ fields: ['bib_number'] }]);
  await tablet.syncService.resolveConflict(conflicts[0]!, 'keep_local');
  expect((await tablet.sync()).conflicts).toMatchObject([
    { fields: ['notes'], server: { bib_number: '9', notes: 'Ill?' } },
  ]);
});

test('what a colleague wrote before he left a shared team stays in it', async () => {
  const colleague = await createUser(server, 'Petr');
  const team = makeTeam({ id: randomUUID(), name: 'U20', description: 'Squad' });
  await phone.storage.addTeam({ ...team, ...unsent, revision: undefined });
  await phone.sync();
  await shareItem(server, 'team', team.id, colleague, 'edit');
  await tablet.authService.logout();
  await tablet.signIn(colleague.email);
  await tablet.sync();
  await phone.storage.updateTeam(team.id, { name: 'U21', description: 'Squad of 12' });
  await phone.sync();
  await tablet.storage.updateTeam(team.id, { color: '#ff0000', description: 'Squad, Tuesdays' });
  await tablet.storage.deleteTeam(team.id);
  expect((await tablet.sync()).conflicts).toEqual([]);
  await phone.sync();
  expect(phone.state.teams).toMatchObject([
    { name: 'U21', color: '#ff0000', description: 'Squad of 12\n\nSquad, Tuesdays' },
  ]);
});

test('a shooting whose two notes are kept loses no shot', async () => {
  const session = makeShootingSession({ id: randomUUID(), athlete_id: athlete.id, notes: null });
  const shot = makeShot({ id: randomUUID(), shooting_session_id: session.id });
  const save = ({ storage, state }: Device, fields: object, shots: Shot[]) => {
    const shown = { session: state.shootingSessions[0]!, shots: [] };
    return storage.addShootingSession({ ...shown.session, ...fields }, shots, shown);
  };
  await phone.storage.addShootingSession({ ...session, ...unsent, revision: undefined }, []);
  await exchange();
  await save(phone, { notes: 'Windy.' }, []);
  await save(tablet, { notes: 'Cold.' }, []);
  await phone.sync();
  const { conflicts } = await tablet.sync();
  await save(tablet, {}, [shot]);
  await tablet.syncService.resolveConflict(conflicts[0]!, 'keep_both');
  expect(await exchange()).toEqual([]);
  for (const { state } of [phone, tablet]) {
    expect(state.shootingSessions).toMatchObject([{ notes: 'Windy.\n\nCold.' }]);
    expect(state.shots).toMatchObject([{ id: shot.id }]);
  }
});

test('a bout that was given to another athlete takes the shots of a device that has not heard of it', async () => {
  const other = makeAthlete({ id: randomUUID(), ...unsent });
  const session = makeShootingSession({ id: randomUUID(), athlete_id: athlete.id });
  const shots = [30, 40].map((position_x) =>
    makeShot({ id: randomUUID(), shooting_session_id: session.id, position_x, ...unsent }),
  );
  await phone.storage.addAthlete(other);
  await phone.storage.addShootingSession({ ...session, ...unsent, revision: undefined }, shots);
  await exchange();
  const save = ({ storage, state }: Device, fields: object, changed: Shot[]) => {
    const shown = { session: state.shootingSessions[0]!, shots: state.shots };
    return storage.addShootingSession({ ...shown.session, ...fields }, changed, shown);
  };
  await save(phone, { athlete_id: other.id }, phone.state.shots);
  const [first, second] = tablet.state.shots;
  const third = makeShot({
    id: randomUUID(),
    shooting_session_id: session.id,
    position_x: 60,
    ...unsent,
  });
  await save(tablet, {}, [{ ...first!, position_x: 50 }, second!, third]);
  expect(await exchange()).toEqual([]);
  for (const { state } of [phone, tablet]) {
    expect(state.shootingSessions).toMatchObject([{ id: session.id, athlete_id: other.id }]);
    expect(state.shots.map((shot) => shot.position_x).sort()).toEqual([40, 50, 60]);
  }
});

test('of two texts both can be kept', async () => {
  await phone.storage.updateAthlete(athlete.id, { notes: 'Tired.' });
  await tablet.storage.updateAthlete(athlete.id, { notes: 'Left knee.', phone: '5' });
  await phone.sync();
  const { conflicts } = await tablet.sync();
  expect(await tablet.syncService.resolveConflict(conflicts[0]!, 'keep_both')).toEqual({
    success: true,
  });
  expect(await exchange()).toEqual([]);
  for (const { state } of [phone, tablet]) {
    expect(state.athletes).toMatchObject([{ notes: 'Tired.\n\nLeft knee.', phone: '5' }]);
  }
});

const team = makeTeam({ id: 'team' });
const rifle = makeEquipment({ id: 'rifle', custom_fields: { stock: 'wood', sight: 'new' } });
const race = makeEvent({ id: 'race', event_date: '2026-01-10', end_date: null });
const day = makeDiaryEntry({ id: 'day' });
const run = makeDiaryActivity({ id: 'run', diary_entry_id: 'day', duration_minutes: 60 });

describe('records that two people change at the same time', () => {
  beforeEach(async () => {
    // Each test has an account of its own, and ids are everybody's.
    for (const row of [team, rifle, race, day, run]) row.id = randomUUID();
    Object.assign(day, { athlete_id: athlete.id });
    Object.assign(run, { diary_entry_id: day.id });
    await phone.storage.addTeam({ ...team, ...unsent });
    await phone.storage.addEquipment({ ...rifle, ...unsent });
    await phone.storage.addEvent({ ...race, ...unsent });
    await phone.storage.addDiaryEntry({ ...day, ...unsent });
    await phone.storage.addDiaryActivity({ ...run, ...unsent });
    await exchange();
  });

  const edits = {
    team: ({ storage }: Device, fields: object) => storage.updateTeam(team.id, fields),
    item: ({ storage }: Device, fields: object) => storage.updateEquipment(rifle.id, fields),
    event: ({ storage }: Device, fields: object) => storage.updateEvent(race.id, fields),
    athlete: ({ storage }: Device, fields: object) => storage.updateAthlete(athlete.id, fields),
    entry: ({ storage }: Device, fields: object) => storage.updateDiaryEntry(day.id, fields),
    activity: ({ storage }: Device, fields: object) => storage.updateDiaryActivity(run.id, fields),
  };
  const lists = {
    team: 'teams',
    item: 'equipment',
    event: 'events',
    athlete: 'athletes',
    entry: 'diaryEntries',
    activity: 'diaryActivities',
  } as const;
  const shown = ({ state }: Device, kind: keyof typeof lists) =>
    (state[lists[kind]] as readonly { id: string }[]).find(({ id }) =>
      [team.id, rifle.id, race.id, athlete.id, day.id, run.id].includes(id),
    );

  test.each<[keyof typeof edits, object, object]>([
    ['team', { name: 'U20' }, { color: '#ff0000' }],
    ['item', { brand: 'Nord' }, { model: 'X' }],
    ['event', { name: 'Relay' }, { location: 'Ostrov' }],
    ['athlete', { phone: '5' }, { height: 170 }],
    ['entry', { content: 'Windy.' }, { mood: 4 }],
    ['activity', { calories: 500 }, { notes: 'Easy.' }],
    // Zones would hold them together.
    ['activity', { distance_km: 12.5 }, { duration_minutes: 75 }],
  ])('different fields of one %s both stay', async (kind, mine, theirs) => {
    await edits[kind](phone, mine);
    await edits[kind](tablet, theirs);
    expect(await exchange()).toEqual([]);
    for (const device of [phone, tablet]) {
      expect(shown(device, kind)).toMatchObject({ ...mine, ...theirs });
    }
  });

  test.each([
    ['keep_local', 'keep_server'],
    ['keep_server', 'keep_local'],
  ] as const)(
    'two fields that both have changed are decided one by one: %s, then %s',
    async (...decisions) => {
      const mine = { name: 'Relay', notes: 'Buses at 8.' };
      const theirs = { name: 'Sprint', notes: 'Buses at 9.' };
      await edits.event(phone, theirs);
      await edits.event(tablet, mine);
      const conflicts = (await exchange()).flatMap(questionsOf);
      expect(conflicts).toMatchObject([{ fields: ['name'] }, { fields: ['notes'] }]);
      for (const [index, conflict] of conflicts.entries()) {
        await tablet.syncService.resolveConflict(conflict, decisions[index]!);
      }
      expect(await exchange()).toEqual([]);
      const isMine = decisions[0] === 'keep_local';
      const left = { name: (isMine ? mine : theirs).name, notes: (isMine ? theirs : mine).notes };
      for (const device of [phone, tablet]) expect(shown(device, 'event')).toMatchObject(left);
    },
  );

  test('an item’s own fields count one by one', async () => {
    await edits.item(phone, { custom_fields: { stock: 'carbon', sight: 'new' } });
    await edits.item(tablet, { custom_fields: { stock: 'wood', sight: 'old', sling: 'red' } });
    expect(await exchange()).toEqual([]);
    for (const device of [phone, tablet]) {
      const custom_fields = { stock: 'carbon', sight: 'old', sling: 'red' };
      expect(shown(device, 'item')).toMatchObject({ custom_fields });
    }
  });

  test('what is shared no longer on one device or the other stays hidden', async () => {
    const share = (device: Device, ...keys: HealthSharingKey[]) =>
      edits.athlete(device, {
        health_sharing_settings: Object.fromEntries(
          HEALTH_SHARING_KEYS.map((key) => [key, keys.includes(key)]),
        ),
      });
    const seen = () =>
      [phone, tablet].map((device) => {
        const settings = Object(shown(device, 'athlete')).health_sharing_settings;
        return HEALTH_SHARING_KEYS.filter((key) => settings[key]);
      });
    // For the first time on both.
    await share(phone, 'share_sleep', 'share_weight');
    await share(tablet, 'share_hrv');
    expect(await exchange()).toEqual([]);
    const all = ['share_sleep', 'share_hrv', 'share_weight'];
    expect(seen()).toEqual([all, all]);
    await share(phone, 'share_hrv', 'share_weight');
    await share(tablet, 'share_sleep', 'share_weight');
    expect(await exchange()).toEqual([]);
    expect(seen()).toEqual([['share_weight'], ['share_weight']]);
  });

  test.each<[keyof typeof edits, object, object, string[]]>([
    ['event', { event_date: '2026-01-12' }, { end_date: '2026-01-11' }, ['event_date', 'end_date']],
    [
      'activity',
      { duration_minutes: 90 },
      { zone_splits: [{ zone: 1, duration_minutes: 60 }], zone_split_mode: 'duration' },
      ['duration_minutes', 'distance_km', 'zone_splits', 'zone_split_mode'],
    ],
    [
      'activity',
      { distance_km: 15.7, zone_splits: [{ zone: 5, distance_km: 15.7 }] },
      { distance_km: 15.1, zone_splits: [{ zone: 5, distance_km: 15.1 }] },
      ['duration_minutes', 'distance_km', 'zone_splits', 'zone_split_mode'],
    ],
  ])('of an %s the parts of one value are not mixed', async (kind, mine, theirs, fields) => {
    await edits[kind](phone, mine);
    await edits[kind](tablet, theirs);
    const conflicts = (await exchange()).flatMap(questionsOf);
    expect(conflicts).toMatchObject([{ fields }]);
    await tablet.syncService.resolveConflict(conflicts[0]!, 'keep_local');
    expect(await exchange()).toEqual([]);
    const before = shown(tablet, kind);
    expect(before).toMatchObject(theirs);
    expect(shown(phone, kind)).toMatchObject(theirs);
    expect(shown(phone, kind)).not.toMatchObject(mine);
  });
});

test('a note that was hidden from its editor is not written over', () => {
  const former = { notes: [null, 'a'] };
  const item = { id: 'x', revision: 5, notes: 'ab' };
  const { contested } = joinFields({}, { notes: 'theirs' }, item, former, (wasHidden) => wasHidden);
  expect(contested).toEqual(['notes']);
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
    const updated_at = '2026-01-10T12:00:00.000Z';
    const [first, second] = [
      unsentRow({ ...link, updated_at, notes: null }),
      unsentRow({ ...link, updated_at, notes: 'new' }),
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
