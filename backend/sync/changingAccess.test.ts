/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { freshDatabase } from '../testing/freshDatabase';
import { type Device, openDevice } from '../testing/openDevice';
import { shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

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

/** What a device holds, and what it may do with it. */
function contentsOf({ state }: Device) {
  const textOf = (row: object) => {
    const { id, shared_permission, is_derived } = row as Record<string, unknown>;
    return `${id} ${shared_permission ?? ''} ${is_derived === true}`;
  };
  return Object.fromEntries(lists.map((list) => [list, state[list].map(textOf).sort()]));
}

test('a session that the user may not delete comes back', async () => {
  const server = await database.startServer();
  const coach = await signIn(server, await createUser(server, 'Jana'));
  const editor = await createUser(server, 'Petr');
  const athlete = { id: randomUUID() };
  const session = { id: randomUUID(), athlete_id: athlete.id };
  await coach.sync({ athletes: [athlete], shooting_sessions: [session] });
  await shareItem(server, 'athlete', athlete.id, editor, 'edit');
  const device = openDevice(server);
  await device.signIn(editor.email);
  await device.sync();
  await device.deleteLocalRecord('shooting_session', session.id);
  expect((await device.sync()).conflicts).toMatchObject([{ reason: 'unauthorized' }]);
  await device.sync();
  expect(device.state.shootingSessions).toMatchObject([session]);
});

/** Shares, consents, restrictions, sharing flags and parents come and go while a device is away. */
test.each([1, 4])('an old cursor leads to what a new device sees, seed %s', async (seed) => {
  const random = randomOf(seed * 7919);
  const pick = <Item>(items: readonly Item[]): Item => items[random(items.length)]!;
  const server = await database.startServer();
  const coach = await signIn(server, await createUser(server, 'Jana'));
  const viewer = await createUser(server, 'Petr');
  const [away, fresh] = [openDevice(server), openDevice(server)];
  await away.signIn(viewer.email);
  const tablet = await signIn(server, viewer);

  const newRow = (fields: object = {}) => ({ id: randomUUID(), ...fields });
  const events = [newRow(), newRow(), newRow()];
  const roots = {
    event: events,
    athlete: [0, 1, 2, 3].map((index) =>
      newRow({ gender: 'female', guest_event_id: index === 3 ? events[0]!.id : null }),
    ),
    team: [newRow(), newRow()],
    equipment: [newRow(), newRow()],
  };
  const { athlete: athletes, team: teams, equipment } = roots;
  await coach.sync({ events, athletes, teams, equipment });

  const date = () => `2026-01-0${1 + random(9)}`;
  const athlete_id = () => pick(athletes).id;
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
  const made: { list: string; id: string }[] = [];

  async function changeRecord() {
    const isNew = made.length === 0 || random(3) > 0;
    const { list, id } = isNew
      ? { list: pick(Object.keys(children)), id: randomUUID() }
      : pick(made);
    const row = { id, athlete_id: athlete_id(), ...children[list]!() };
    if (isNew) made.push({ list, id });
    await coach.sync({ [list]: [!isNew && random(3) === 0 ? { id, deleted: true } : row] });
  }
  async function changeShare() {
    const item_type = pick(Object.keys(roots) as (keyof typeof roots)[]);
    const item_id = pick(roots[item_type]).id;
    const { numDeletedRows } = await server.database
      .deleteFrom('shares')
      .where('item_id', '=', item_id)
      .executeTakeFirst();
    if (numDeletedRows > 0 && random(3) > 0) return;
    await shareItem(server, item_type, item_id, viewer, pick(['view', 'edit']));
  }
  const changeFlags = () => {
    const health_sharing_settings = { share_weight: random(2) > 0, share_sleep: random(2) > 0 };
    return coach.sync({ athletes: [{ ...pick(athletes), health_sharing_settings }] });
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
