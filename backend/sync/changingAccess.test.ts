/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { STORAGE_KEYS } from '@/data/storage/keys';
import { sharingOf } from '@/features/health/model/sharedReadiness';
import { freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { type Device, openDevice } from '../testing/openDevice';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, password, signIn, signInTwo } from '../testing/signIn';

const database = freshDatabase('SQLite');

function randomOf(seed: number) {
  let state = seed;
  return (count: number) => {
    state = (state * 1_103_515_245 + 12_345) % 2 ** 31;
    return Math.floor((state / 2 ** 31) * count);
  };
}

const lists = [
  'athletes',
  'events',
  'teams',
  'equipment',
  'eventAthletes',
  'zeroingGroups',
  'shootingSessions',
  'athleteEquipment',
  'athleteTeams',
  'diaryEntries',
  'fitnessMetrics',
  'fitnessAggregates',
  'dailySleeps',
  'femaleCycles',
] as const;

const stamps = new Set(['revision', 'synced_at', 'created_at', 'updated_at', 'is_dirty']);

/** What a device holds, and what it may do with it. An empty field is as good as none. */
function contentsOf({ state }: Device) {
  const textOf = (row: object) => {
    const fields = Object.entries(row).filter(([field, value]) => value && !stamps.has(field));
    return JSON.stringify(fields.sort(([one], [other]) => (one < other ? -1 : 1)));
  };
  return Object.fromEntries(lists.map((list) => [list, state[list].map(textOf).sort()]));
}

test('a session that the user may not delete comes back, and to its diary entry', async () => {
  const server = await database.startServer();
  const coach = await signIn(server, await createUser(server, 'Jana'));
  const editor = await createUser(server, 'Petr');
  const athlete = { id: randomUUID() };
  const session = { id: randomUUID(), athlete_id: athlete.id };
  const entry = newRow({ athlete_id: athlete.id, visibility: 'team' });
  const link = newRow({ diary_entry_id: entry.id, shooting_session_id: session.id });
  await coach.sync({ athletes: [athlete], shooting_sessions: [session] });
  await coach.sync({ diary_entries: [entry], diary_entry_shooting_sessions: [link] });
  await shareItem(server, 'athlete', athlete.id, editor, 'edit');
  const device = openDevice(server);
  await device.signIn(editor.email);
  await device.sync();
  await device.deleteLocalRecord('shooting_session', session.id);
  expect((await device.sync()).conflicts).toMatchObject([{ reason: 'unauthorized' }]);
  await device.sync();
  expect(device.state.diaryEntryShootingSessions).toMatchObject([{ id: link.id }]);
  expect(device.state.shootingSessions).toMatchObject([session]);
});

test('decisions about records that have left the device bring nothing of them back', async () => {
  const server = await database.startServer();
  const coach = await signIn(server, await createUser(server, 'Jana'));
  const editor = await createUser(server, 'Petr');
  const athlete = { id: randomUUID(), notes: 'Left knee.' };
  const absence = newRow({ athlete_id: athlete.id, state: 'away', starts_on: '2026-01-10' });
  await coach.sync({ athletes: [athlete], athlete_availabilities: [absence] });
  await shareItem(server, 'athlete', athlete.id, editor, 'edit');
  const device = openDevice(server);
  await device.signIn(editor.email);
  await device.sync();
  await device.storage.updateAthlete(athlete.id, { notes: 'Tired.' });
  await device.storage.updateAthleteAvailability(absence.id, { note: 'Camp.' });
  await coach.sync({
    athletes: [{ ...athlete, notes: 'Right knee.' }],
    athlete_availabilities: [{ ...absence, note: 'Exam.' }],
  });
  const { conflicts } = await device.sync();
  expect(conflicts.map(({ fields }) => fields)).toEqual([undefined, ['notes']]);
  await server.database.deleteFrom('shares').where('item_id', '=', athlete.id).execute();
  await device.sync();
  for (const conflict of conflicts) {
    await device.syncService.resolveConflict(conflict, 'keep_server');
  }
  const { athletes, athleteAvailabilities } = device.state;
  expect([athletes, athleteAvailabilities]).toEqual([[], []]);
});

test('what somebody may no longer see leaves the store of their device', async () => {
  const server = await database.startServer();
  const [eva, coach] = [
    await signIn(server, await createUser(server, 'Eva')),
    await createUser(server, 'Jana'),
  ];
  const health_sharing_settings = { share_sleep: true, share_hrv: true };
  const athletes = [newRow({ health_sharing_settings }), newRow({ health_sharing_settings })];
  const days = Array.from({ length: 28 }, (_, day) => `2026-01-${`${day + 1}`.padStart(2, '0')}`);
  const hrv = { metric_type: 'hrv', value: 70 };
  await eva.sync({
    athletes,
    daily_sleeps: athletes.flatMap(({ id: athlete_id }) =>
      days.map((date) => newRow({ athlete_id, date })),
    ),
    fitness_metrics: athletes.flatMap(({ id: athlete_id }) =>
      days.map((day) => newRow({ ...hrv, athlete_id, measured_at: `${day}T07:00` })),
    ),
  });
  for (const { id } of athletes) await shareItem(server, 'athlete', id, coach);
  const device = openDevice(server);
  await device.signIn(coach.email);
  await device.sync();
  const { keyValueStore } = device;
  const stored = async (athleteId: string) => {
    const rows = await keyValueStore.multiGet(await keyValueStore.getAllKeys());
    const texts = rows.filter(([, text]) => text?.includes(athleteId));
    return texts.filter(([key]) => /sleep|metric|aggregate/.test(key)).length;
  };
  const [still, past] = athletes.map(({ id }) => id) as [string, string];
  expect([await stored(still), await stored(past)]).toEqual([3, 3]);
  await eva.sync({ athletes: [{ ...athletes[1]!, health_sharing_settings: {} }] });
  await device.sync();
  expect([await stored(still), await stored(past)]).toEqual([3, 0]);
});

describe('the readiness that a coach’s device keeps for a day without a network', () => {
  const withNights = { share_recovery: true, share_sleep: true };
  test.each([
    { change: 'the nights are no longer shared', flags: { share_recovery: true }, hasPhases: true },
    { change: 'the phases are no longer shared', flags: withNights, hasPhases: false },
    { change: 'the athlete has deleted her account' },
    {
      change: 'the athlete objects to profiling',
      limit: ['POST /consent/objection', { types: ['profiling'] }] as const,
    },
    {
      change: 'the athlete restricts analyses',
      limit: ['POST /consent/restriction', { purposes: ['analytics'] }] as const,
    },
  ])('goes when $change', async ({ flags, hasPhases, limit }) => {
    const server = await database.startServer();
    const [person, coach] = [await createUser(server, 'Eva'), await createUser(server, 'Jana')];
    const athlete = newRow({});
    await (await signIn(server, coach)).sync({ athletes: [athlete] });
    await connectAthlete(server, athlete.id, person);
    const own = await signIn(server, person);
    await own.sync();
    const share = (health_sharing_settings: object, share_phases_with_coach: boolean) =>
      own.sync({
        athletes: [{ ...athlete, health_sharing_settings }],
        cycle_settings: [{ id: athlete.id, athlete_id: athlete.id, share_phases_with_coach }],
      });
    await share(withNights, true);
    const device = openDevice(server);
    await device.signIn(coach.email);
    await device.sync();
    const { athletes, cycleSettings } = device.state;
    const sharing = sharingOf(athletes[0], cycleSettings[athlete.id]);
    await device.storage.change(async (draft) =>
      draft.set(STORAGE_KEYS.SHARED_READINESS, { [athlete.id]: { sharing } }),
    );
    await device.sync();
    expect(device.state.sharedReadiness).toEqual({ [athlete.id]: { sharing } });
    if (flags) await share(flags, hasPhases);
    else if (limit) await own.call(limit[0], limit[1]);
    else await own.call('DELETE /auth/account', { password, confirm_deletion: true });
    await device.sync();
    expect(device.state.sharedReadiness).toEqual({});
  });

  test('goes when a team may only be looked at', async () => {
    const server = await database.startServer();
    const { phone, other } = await signInTwo(server);
    const [team, athlete] = [newRow(), newRow({ health_sharing_settings: withNights })];
    const member = newRow({ team_id: team.id, athlete_id: athlete.id });
    await phone.sync({ teams: [team], athletes: [athlete], athlete_teams: [member] });
    await shareItem(server, 'team', team.id, other, 'edit');
    const device = openDevice(server);
    await device.signIn(other.email);
    await device.sync();
    const sharing = sharingOf(device.state.athletes[0], undefined);
    await device.storage.change(async (draft) =>
      draft.set(STORAGE_KEYS.SHARED_READINESS, { [athlete.id]: { sharing } }),
    );
    await phone.call(`POST /teams/${team.id}/share`, { email: other.email, permission: 'view' });
    await device.sync();
    expect(device.state.sharedReadiness).toEqual({});
  });
});

/** Shares, consents, restrictions, sharing flags and parents come and go while a device is away. */
test.each([1, 4])('an old cursor leads to what a new device sees, seed %s', async (seed) => {
  const random = randomOf(seed * 7919);
  const pick = <Item>(items: readonly Item[]): Item => items[random(items.length)]!;
  const server = await database.startServer();
  const [jana, iva, viewer] = [
    await createUser(server, 'Jana'),
    await createUser(server, 'Iva'),
    await createUser(server, 'Petr'),
  ];
  const [coach, colleague] = [await signIn(server, jana), await signIn(server, iva)];
  const [away, fresh] = [openDevice(server), openDevice(server)];
  await away.signIn(viewer.email);
  const tablet = await signIn(server, viewer);

  const events = [newRow(), newRow(), newRow()];
  const makeAthletes = () =>
    events.map(({ id }, index) => {
      const guest_event_id = index === 0 ? id : null;
      return newRow({ gender: 'female', phone: '1', is_guest: index === 0, guest_event_id });
    });
  const [squad, colleaguesSquad] = [makeAthletes(), makeAthletes()];
  const athletes = [...squad, ...colleaguesSquad];
  const [teams, equipment] = [
    [newRow(), newRow()],
    [newRow(), newRow()],
  ];
  const roots = { event: events, athlete: athletes, team: teams, equipment };
  // One event is the viewer's own.
  await tablet.sync({ events: events.slice(2) });
  await coach.sync({ events: events.slice(0, 2), teams, equipment });
  for (const { id } of events) await shareItem(server, 'event', id, iva, 'edit');
  await shareItem(server, 'event', events[2]!.id, jana, 'edit');
  for (const { id } of teams) await shareItem(server, 'team', id, iva, 'edit');
  await coach.sync({ athletes: squad });
  await colleague.sync({ athletes: colleaguesSquad });
  const ownerOf = ({ id }: { id: string }) =>
    colleaguesSquad.some((athlete) => athlete.id === id) ? colleague : coach;

  const date = () => `2026-01-0${1 + random(9)}`;
  const children: Record<string, () => object> = {
    shooting_sessions: () => ({ event_id: pick([null, pick(events).id]) }),
    event_athletes: () => ({ event_id: pick(events).id }),
    zeroing_groups: () => ({ event_id: pick(events).id }),
    athlete_equipment: () => ({ equipment_id: pick(equipment).id }),
    athlete_teams: () => ({ team_id: pick(teams).id }),
    diary_entries: () => ({ visibility: pick(['private', 'coach', 'team']) }),
    fitness_metrics: () => ({ metric_type: 'weight', value: 60, measured_at: `${date()}T07:00` }),
    daily_sleeps: () => ({ date: date() }),
    female_cycles: () => ({ start_date: date() }),
  };
  const made: { list: string; id: string; athlete: { id: string } }[] = [];

  async function changeRecord() {
    const isNew = made.length === 0 || random(3) > 0;
    const athlete = pick(athletes);
    const record = isNew
      ? { list: pick(Object.keys(children)), id: randomUUID(), athlete }
      : pick(made);
    const { list, id } = record;
    const row = { id, athlete_id: athlete.id, ...children[list]!() };
    if (isNew) made.push(record);
    const isDelete = !isNew && random(3) === 0;
    await ownerOf(record.athlete).sync({ [list]: [isDelete ? { id, deleted: true } : row] });
  }
  async function changeShare() {
    const item_type = pick(Object.keys(roots) as (keyof typeof roots)[]);
    const item = pick(roots[item_type]);
    const user = pick([viewer, viewer, ownerOf(item) === coach ? iva : jana]);
    if (user === viewer && item === events[2]) return;
    const { numDeletedRows } = await server.database
      .deleteFrom('shares')
      .where('item_id', '=', item.id)
      .where('user_id', '=', user.id)
      .executeTakeFirst();
    if (numDeletedRows > 0 && random(3) > 0) return;
    await shareItem(server, item_type, item.id, user, pick(['view', 'edit']));
  }
  const changeFlags = () => {
    const health_sharing_settings = { share_weight: random(2) > 0, share_sleep: random(2) > 0 };
    const athlete = pick(athletes);
    return ownerOf(athlete).sync({ athletes: [{ ...athlete, health_sharing_settings }] });
  };
  const promoteGuest = () => {
    const guest = pick([squad, colleaguesSquad])[0]!;
    return ownerOf(guest).call(`POST /athletes/${guest.id}/promote`);
  };
  const changeConsent = () =>
    server.database
      .updateTable('consents')
      .set({ is_granted: random(2) })
      .where('user_id', '=', viewer.id)
      .where('type', '=', 'health_data')
      .execute();
  const changeRestriction = () =>
    random(2) > 0
      ? coach.call('POST /consent/restriction', { purposes: ['sharing'] })
      : coach.call('DELETE /consent/restriction');

  for (let comparison = 0; comparison < 20; comparison++) {
    // Half of the time the guests are still guests.
    if (comparison === 10) await promoteGuest();
    for (let step = 0; step < 8; step++) {
      const others = [changeFlags, changeConsent, changeRestriction, () => tablet.sync()];
      await pick([changeRecord, changeRecord, changeShare, changeShare, ...others])();
    }
    await away.sync();
    await fresh.signIn(viewer.email);
    await fresh.sync();
    expect(contentsOf(away)).toEqual(contentsOf(fresh));
    await fresh.authService.logout();
  }
});
