/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { TrainingPlan, TrainingWeek } from '@/features/plans/model/trainingPlan';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import {
  makePlannedSession,
  makeShootingSession,
  makeShot,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { type Device, openDevice } from '../testing/openDevice';
import { createUser, type Row, signIn } from '../testing/signIn';

const database = freshDatabase('SQLite');
const unsent = { is_dirty: true, synced_at: null, revision: undefined };

let server: Server;
let phone: Device;
let tablet: Device;
let athlete_id: string;

beforeAll(async () => {
  server = await database.startServer();
});

beforeEach(async () => {
  const coach = await createUser(server, 'Jana');
  athlete_id = randomUUID();
  await (await signIn(server, coach)).sync({ athletes: [{ id: athlete_id, firstname: 'Eva' }] });
  [phone, tablet] = [openDevice(server), openDevice(server)];
  for (const device of [phone, tablet]) {
    await device.signIn(coach.email);
    await device.sync();
  }
});

async function exchange(first = phone, second = tablet) {
  const conflicts = [];
  for (const device of [first, second, first]) conflicts.push(...(await device.sync()).conflicts);
  return conflicts;
}

type Sender = Awaited<ReturnType<typeof signIn>>;

const orders = [
  ['the phone', () => [phone, tablet]],
  ['the tablet', () => [tablet, phone]],
] as const;

describe('a shooting', () => {
  let session: ShootingSession;
  let shots: Shot[];
  const shot = (shot_number: number, fields: Partial<Shot> = {}) =>
    makeShot({ id: randomUUID(), shooting_session_id: session.id, shot_number, ...fields });
  const places = ({ state }: Device) =>
    [...state.shots]
      .sort((one, other) => one.shot_number - other.shot_number)
      .map(({ shot_number, position_x }) => `${shot_number} at ${position_x}`);

  /** As the recorder saves what it has loaded before anything else arrived. */
  const save = (device: Device, fields: Partial<ShootingSession>, edited: readonly Shot[]) => {
    const shown = { session, shots };
    return device.storage.addShootingSession({ ...session, ...fields }, edited, shown);
  };

  beforeEach(async () => {
    const stored = makeShootingSession({ id: randomUUID(), athlete_id, ...unsent });
    session = stored;
    shots = [shot(1), shot(2), shot(3)];
    await phone.storage.addShootingSession(stored, shots);
    await exchange();
    session = phone.state.shootingSessions[0]!;
    shots = [...phone.state.shots];
  });

  test.each(orders)(
    'keeps wind and weather, and everybody’s shots, when %s comes first',
    async (_, devices) => {
      const [one, two, three] = shots as [Shot, Shot, Shot];
      await save(phone, { wind: 3 }, [
        { ...one, position_x: 10 },
        two,
        three,
        shot(4, { position_x: 40 }),
      ]);
      const removed = { ...two, deleted: true };
      const renumbered = { ...three, shot_number: 2 };
      await save(tablet, { type: 'race', notes: 'Cold' }, [
        one,
        removed,
        renumbered,
        shot(3, { position_x: 30 }),
      ]);
      expect(await exchange(...devices())).toEqual([]);
      const own = [40, 30].map((x, index) => `${index + 3} at ${x}`);
      const others = [30, 40].map((x, index) => `${index + 3} at ${x}`);
      for (const device of [phone, tablet]) {
        expect(device.state.shootingSessions).toMatchObject([
          { wind: 3, type: 'race', notes: 'Cold' },
        ]);
        const [first, second, ...added] = places(device);
        expect([first, second]).toEqual(['1 at 10', '2 at 50']);
        expect([own, others]).toContainEqual(added);
      }
    },
  );

  test.each([
    ['keep_local', 20],
    ['keep_server', 10],
  ] as const)('asks about a shot that was moved on both: %s', async (strategy, x) => {
    const [one, two, three] = shots as [Shot, Shot, Shot];
    await save(phone, {}, [{ ...one, position_x: 10 }, two, three]);
    const added = shot(4, { position_x: 40 });
    await save(tablet, { notes: 'Cold' }, [{ ...one, position_x: 20 }, two, three, added]);
    const conflicts = await exchange();
    // What was shot after it waits for no decision.
    expect(places(phone)).toEqual(['1 at 10', '2 at 50', '3 at 50', '4 at 40']);
    expect(conflicts).toMatchObject([{ reason: 'modified_on_server', fields: ['shots'] }]);
    expect(places(tablet)[0]).toBe('1 at 20');
    await tablet.syncService.resolveConflict(conflicts[0]!, strategy);
    expect(await exchange(tablet, phone)).toEqual([]);
    for (const device of [phone, tablet]) {
      expect(places(device)).toEqual([`1 at ${x}`, '2 at 50', '3 at 50', '4 at 40']);
      expect(device.state.shootingSessions).toMatchObject([{ notes: 'Cold' }]);
    }
  });

  test('asks about a shot that one has moved sideways and the other upwards', async () => {
    const [one, two, three] = shots as [Shot, Shot, Shot];
    await save(phone, {}, [{ ...one, position_x: 90 }, two, three]);
    await save(tablet, {}, [{ ...one, position_y: 30 }, two, three]);
    const conflicts = await exchange();
    expect(conflicts).toMatchObject([{ fields: ['shots'] }]);
    await tablet.syncService.resolveConflict(conflicts[0]!, 'keep_local');
    expect(await exchange(tablet, phone)).toEqual([]);
    for (const { state } of [phone, tablet]) {
      const moved = state.shots.find(({ id }) => id === one.id);
      expect(moved).toMatchObject({ position_x: 50, position_y: 30 });
    }
  });

  test('asks about clicks that both have changed, and not about shots that copy them', async () => {
    const clicked = (clicks: number) => shots.map((each) => ({ ...each, wind_vertical: clicks }));
    const before = new Date().toISOString();
    await save(phone, { correction_vertical: 2 }, clicked(2));
    await save(tablet, { correction_vertical: 5 }, clicked(5));
    const [conflict, ...others] = await exchange();
    expect(others).toEqual([]);
    expect(conflict!.fields).toEqual(['correction_vertical']);
    for (const version of [conflict!.local, conflict!.server]) {
      expect(String(version!.updated_at) >= before).toBe(true);
    }
  });

  test.each(orders)(
    'loses the shots that either device removes, without a question, when %s comes first',
    async (_, devices) => {
      const [one, two, three] = shots as [Shot, Shot, Shot];
      const first = { ...one, deleted: true };
      await save(phone, {}, [first, { ...two, shot_number: 1 }, { ...three, shot_number: 2 }]);
      const clicked = [one, two].map((each) => ({ ...each, wind_vertical: 2 }));
      await save(tablet, { correction_vertical: 2 }, [...clicked, { ...three, deleted: true }]);
      expect(await exchange(...devices())).toEqual([]);
      for (const { state } of [phone, tablet]) {
        expect(state.shots).toMatchObject([{ id: two.id, shot_number: 1, wind_vertical: 2 }]);
      }
    },
  );

  test.each(orders)(
    'has one stance on each target, also for shots added meanwhile, when %s comes first',
    async (_, devices) => {
      const standing = shots.map((each) => ({ ...each, stance: 'standing' as const }));
      await save(phone, { stance: 'standing' }, standing);
      await save(tablet, {}, [...shots, shot(4), shot(1, { target_number: 2 })]);
      expect(await exchange(...devices())).toEqual([]);
      for (const { state } of [phone, tablet]) {
        const stances = state.shots.map(
          ({ target_number, stance }) => `${target_number} ${stance}`,
        );
        expect(stances.sort()).toEqual([...Array(4).fill('1 standing'), '2 prone']);
      }
    },
  );

  test.each(orders)(
    'turns a target on which another device removes a shot, without a question, when %s comes first',
    async (_, devices) => {
      const [one, two, three] = shots as [Shot, Shot, Shot];
      const standing = shots.map((each) => ({ ...each, stance: 'standing' as const }));
      await save(phone, { stance: 'standing' }, [...standing, shot(4, { stance: 'standing' })]);
      await save(tablet, {}, [one, two, { ...three, deleted: true }]);
      expect(await exchange(...devices())).toEqual([]);
      for (const { state } of [phone, tablet]) {
        expect(state.shots.map(({ stance }) => stance)).toEqual(Array(3).fill('standing'));
      }
    },
  );

  test('has one stance on each target whatever is decided about a shot', async () => {
    const [one, two, three] = shots as [Shot, Shot, Shot];
    await save(phone, {}, [{ ...one, position_x: 10 }, two, three]);
    const standing = [{ ...one, position_x: 20 }, two, three, shot(4)];
    await save(
      tablet,
      { stance: 'standing' },
      standing.map((each) => ({ ...each, stance: 'standing' as const })),
    );
    const [conflict] = await exchange();
    await tablet.syncService.resolveConflict(conflict!, 'keep_server');
    expect(await exchange(tablet, phone)).toEqual([]);
    for (const { state } of [phone, tablet]) {
      expect(state.shots.map(({ stance }) => stance)).toEqual(Array(4).fill('standing'));
    }
  });

  test('that was deleted elsewhere leaves new shots in one of their own', async () => {
    await save(phone, { wind: 3 }, [...shots, shot(4, { position_x: 40 })]);
    await tablet.storage.deleteShootingSession(session.id);
    expect(await exchange(tablet, phone)).toEqual([]);
    expect(places(phone)).toContain('4 at 40');
    expect(phone.state.shootingSessions).toMatchObject([{ wind: 3 }]);
  });

  test('that was deleted elsewhere goes on with one stance on each target', async () => {
    const watch = openDevice(server);
    await watch.signIn(phone.state.user!.email);
    await watch.sync();
    await tablet.storage.deleteShootingSession(session.id);
    await tablet.sync();
    const standing = [...shots, shot(4)].map((each) => ({ ...each, stance: 'standing' as const }));
    await save(phone, { stance: 'standing' }, standing);
    await save(watch, {}, [...shots, shot(4)]);
    expect(await exchange(phone, watch)).toEqual([]);
    expect(phone.state.shots.map(({ stance }) => stance)).toEqual(Array(5).fill('standing'));
  });

  test('that was deleted elsewhere goes on in one, with what two more devices wrote', async () => {
    const others = [0, 1].map(() => signIn(server, { email: phone.state.user!.email }));
    const [watch, laptop] = (await Promise.all(others)) as [Sender, Sender];
    await tablet.storage.deleteShootingSession(session.id);
    await tablet.sync();
    const [first, second, third] = shots as [Shot, Shot, Shot];
    const added = [shot(4), shot(4)] as const;
    const sent = { ...session, revision: session.revision };
    await watch.sync({
      shooting_sessions: [
        { ...sent, notes: 'Cold', shots: [{ ...first, deleted: true }, second, third, added[0]] },
      ] as object[] as Row[],
    });
    await laptop.sync({
      shooting_sessions: [
        { ...sent, notes: 'Icy', shots: [...shots, added[1]] },
      ] as object[] as Row[],
    });
    await phone.sync();
    expect(phone.state.shootingSessions).toMatchObject([{ notes: 'Cold\n\nIcy' }]);
    const ids = phone.state.shots.map(({ id }) => id).sort();
    expect(ids).toEqual([second, third, ...added].map(({ id }) => id).sort());
  });
});

describe('a plan', () => {
  let plan: TrainingPlan;
  const week = (week_number: number, fields: Partial<TrainingWeek> = {}) => {
    const id = randomUUID();
    const plannedSessions = [2, 4].map((day_of_week, sort_order) =>
      makePlannedSession({
        id: randomUUID(),
        training_week_id: id,
        day_of_week,
        sort_order,
        ...unsent,
      }),
    );
    return makeTrainingWeek({ id, week_number, plannedSessions, ...unsent, ...fields });
  };
  const weeksOf = ({ state }: Device) => state.trainingPlans[0]!.weeks!;
  const edit = (device: Device, changes: Partial<TrainingPlan>) =>
    device.storage.updateTrainingPlan(plan.id, changes, plan);
  /** The plan's weeks with one planned session changed. */
  const changed = (place: number, index: number, fields: object) =>
    plan.weeks!.map((each, number) => {
      if (number !== place) return each;
      const plannedSessions = each.plannedSessions!.map((session, at) =>
        at === index ? { ...session, ...fields } : session,
      );
      return { ...each, plannedSessions };
    });

  beforeEach(async () => {
    const weeks = [week(1), week(2), week(3)];
    const days = { start_date: '2026-01-05', end_date: '2026-01-25' };
    const fields = { id: randomUUID(), athlete_id, user_id: phone.state.user!.id, weeks, ...days };
    await phone.storage.addRecord('trainingPlans', makeTrainingPlan({ ...fields, ...unsent }));
    await exchange();
    plan = phone.state.trainingPlans[0]!;
  });

  test.each(orders)(
    'keeps both fields of a planned session when %s comes first',
    async (_, devices) => {
      await edit(phone, { weeks: changed(0, 0, { title: 'Hills' }) });
      await edit(tablet, { name: 'Winter', weeks: changed(0, 0, { duration_minutes: 45 }) });
      expect(await exchange(...devices())).toEqual([]);
      for (const device of [phone, tablet]) {
        expect(device.state.trainingPlans).toMatchObject([{ name: 'Winter' }]);
        const [session] = weeksOf(device)[0]!.plannedSessions!;
        expect(session).toMatchObject({ title: 'Hills', duration_minutes: 45 });
      }
    },
  );

  test.each(orders)(
    'keeps what was added, moved and removed when %s comes first',
    async (_, devices) => {
      const [first, second, third] = plan.weeks as [TrainingWeek, TrainingWeek, TrainingWeek];
      const moved = { ...first.plannedSessions![0]!, training_week_id: second.id, day_of_week: 6 };
      await edit(phone, {
        end_date: '2026-02-01',
        weeks: [
          { ...first, plannedSessions: [first.plannedSessions![1]!] },
          { ...second, plannedSessions: [...second.plannedSessions!, moved] },
          third,
          week(4, { name: 'Phone' }),
        ],
      });
      await edit(tablet, {
        end_date: '2026-02-01',
        weeks: [
          first,
          { ...second, plannedSessions: [second.plannedSessions![1]!], focus: 'Speed' },
          third,
          week(4, { name: 'Tablet' }),
        ],
      });
      expect(await exchange(...devices())).toEqual([]);
      for (const device of [phone, tablet]) {
        const weeks = weeksOf(device);
        expect(weeks.map(({ week_number }) => week_number)).toEqual([1, 2, 3, 4, 5]);
        expect(
          weeks
            .slice(3)
            .map(({ name }) => name)
            .sort(),
        ).toEqual(['Phone', 'Tablet']);
        expect(weeks[1]).toMatchObject({ focus: 'Speed' });
        const ids = (place: number) => weeks[place]!.plannedSessions!.map(({ id }) => id);
        expect(ids(0)).toEqual([first.plannedSessions![1]!.id]);
        expect(ids(1)).toEqual([moved.id, second.plannedSessions![1]!.id]);
        // Two weeks longer than it was.
        expect(device.state.trainingPlans).toMatchObject([{ end_date: '2026-02-08' }]);
      }
    },
  );

  test.each([
    [
      'the same field',
      () => changed(0, 0, { title: 'Hills' }),
      () => changed(0, 0, { title: 'Sprints' }),
    ],
    ['a removed week', () => plan.weeks!.slice(1), () => changed(0, 0, { title: 'Sprints' })],
  ])('asks about %s', async (_, onPhone, onTablet) => {
    await edit(phone, { weeks: onPhone() });
    await edit(tablet, { weeks: onTablet(), name: 'Winter' });
    const conflicts = await exchange();
    expect(conflicts).toMatchObject([{ reason: 'modified_on_server', fields: ['weeks'] }]);
    expect(phone.state.trainingPlans).toMatchObject([{ name: 'Winter' }]);
    await tablet.syncService.resolveConflict(conflicts[0]!, 'keep_local');
    expect(await exchange(tablet, phone)).toEqual([]);
    for (const device of [phone, tablet]) {
      const week = weeksOf(device).find(({ id }) => id === plan.weeks![0]!.id)!;
      expect(week.plannedSessions).toMatchObject([{ title: 'Sprints' }, {}]);
    }
  });

  test('keeps a planned session that was moved into a week that is removed', async () => {
    const [first, second, third] = plan.weeks as [TrainingWeek, TrainingWeek, TrainingWeek];
    const [moved, other] = second.plannedSessions!;
    const longer = [...first.plannedSessions!, { ...moved!, training_week_id: first.id }];
    await edit(phone, {
      weeks: [
        { ...first, plannedSessions: longer },
        { ...second, plannedSessions: [other!] },
        third,
      ],
    });
    await edit(tablet, { weeks: [second, third] });
    const [conflict] = await exchange();
    await tablet.syncService.resolveConflict(conflict!, 'keep_local');
    expect(await exchange(tablet, phone)).toEqual([]);
    for (const device of [phone, tablet]) {
      const ids = weeksOf(device).map((each) => each.plannedSessions!.map(({ id }) => id).sort());
      expect(ids).toEqual(
        [second, third].map((each) => each.plannedSessions!.map(({ id }) => id).sort()),
      );
    }
  });

  test('of an older app counts as a whole', async () => {
    const { email } = phone.state.user!;
    const older = await signIn(server, { email });
    const [stored] = (await older.sync()).changes.training_plans!;
    await older.sync({
      training_plans: [{ ...stored!, weeks: [], former: { status: ['active'] } }],
    });
    await phone.sync();
    expect(weeksOf(phone)).toEqual([]);
  });
});
