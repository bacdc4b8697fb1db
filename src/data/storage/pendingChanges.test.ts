import type { KeyValueStore } from '@/platform/keyValueStore.types';
import {
  makeAthlete,
  makeEvent,
  makeShootingSession,
  makeShot,
  makeTeam,
  makeTrainingPlan,
} from '@/testing/factories';
import { createMemoryKeyValueStore } from '@/testing/memoryKeyValueStore';
import { openTestStorage, queuedIn } from '@/testing/openTestStorage';
import { STORAGE_KEYS } from './keys';
import { AWAITS_OWNER, type PendingChange } from './pendingChange';
import type { StorageService } from './storage';

const day = (number: number) => new Date(Date.UTC(2026, 0, number)).toISOString();
const teamChange = (id: string, timestamp = day(1)): PendingChange => ({
  type: 'team',
  action: 'update',
  id,
  data: { id },
  timestamp,
});
const teamChanges = (count: number, timestamp?: string) =>
  Array.from({ length: count }, (_, index) => teamChange(`t${index}`, timestamp));
const refs = (...ids: string[]) => ids.map((id) => ({ type: 'team', id }));

let rows: KeyValueStore;
let storage: StorageService;

beforeEach(() => {
  rows = createMemoryKeyValueStore();
  storage = openTestStorage(rows);
});

const store = (key: string, value: unknown) => rows.setItem(key, JSON.stringify(value));

test('a record has one change with its latest data, and the sync manager hears of each', async () => {
  const heard = jest.fn();
  storage.listeners.changeQueued = heard;
  await storage.addTeam(makeTeam({ id: 't', name: 'Juniors' }));
  await storage.updateTeam('t', { name: 'Seniors' });
  const [change] = await storage.getPendingChanges();
  expect(change).toMatchObject({ action: 'create', data: { name: 'Seniors', color: '#28A745' } });
  expect(heard).toHaveBeenCalledTimes(2);

  await storage.updateTeam('t', { deleted_at: day(2), name: 'Gone' });
  expect(await storage.getPendingChanges()).toEqual([change]);
  expect(heard).toHaveBeenCalledTimes(2);
});

test.each([
  { before: 798, told: [], length: 799 },
  { before: 799, told: ['nearly full'], length: 800 },
  { before: 998, told: ['nearly full'], length: 999 },
  { before: 999, told: [], length: 1000 },
  { before: 1000, told: [], length: 1000 },
])('a change on top of $before: told $told', async ({ before, told, length }) => {
  await store(STORAGE_KEYS.PENDING_CHANGES, [
    ...teamChanges(before - 1, day(2)),
    teamChange('oldest', day(1)),
  ]);
  await store(STORAGE_KEYS.TRIMMED_CHANGES_BACKUP, [teamChange('earlier')]);
  const heard: string[] = [];
  storage.listeners.queueNearlyFull = () => void heard.push('nearly full');
  await storage.addAthlete(makeAthlete());
  expect(heard).toEqual(told);
  expect(await storage.getPendingChanges()).toHaveLength(length);
  const backup = await storage.getTrimmedChangesBackup();
  expect(backup.map(({ id }) => id)).toEqual(before === 1000 ? ['earlier', 'oldest'] : ['earlier']);
});

test('a listener that fails does not make the save fail', async () => {
  const fail = () => {
    throw new Error('not ready');
  };
  await store(STORAGE_KEYS.PENDING_CHANGES, teamChanges(1000));
  Object.assign(storage.listeners, { changeQueued: fail, written: fail });
  await storage.addAthlete(makeAthlete());
  expect(await openTestStorage(rows).getAthletes()).toHaveLength(1);
});

test('after a push only what was not changed since leaves the queue', async () => {
  await store(STORAGE_KEYS.PENDING_CHANGES, [
    teamChange('sent', day(1)),
    teamChange('edited', day(2)),
    teamChange('other', day(1)),
  ]);
  const removed = await storage.removePendingChanges(refs('sent', 'edited', 'unknown'), day(2));
  expect(removed.map(({ id }) => id)).toEqual(['sent']);
  expect(await queuedIn(storage)).toEqual(['update team edited', 'update team other']);
  await storage.removePendingChanges(refs('edited', 'other'));
  expect(await rows.getAllKeys()).toEqual([]);
});

test('an edit on its way to the device when the sync starts is pushed or stays queued', async () => {
  await storage.addTeam(makeTeam({ id: 't', name: 'old' }));
  const device = Promise.withResolvers<void>();
  const slow = openTestStorage({
    ...rows,
    multiSet: (pairs) => device.promise.then(() => rows.multiSet(pairs)),
  });
  const edit = slow.updateTeam('t', { name: 'new' });
  await new Promise((resolve) => setTimeout(resolve, 5));

  const syncStarted = new Date().toISOString();
  const reading = slow.getPendingChanges();
  await new Promise((resolve) => setTimeout(resolve, 5));
  device.resolve();
  await edit;
  const pushed = await reading;
  await slow.removePendingChanges(refs('t'), syncStarted);
  const left = await slow.getPendingChanges();
  expect([...pushed, ...left].map(({ data }) => data.name)).toContain('new');
});

test('a change is reported once it was refused more often than allowed', async () => {
  await store(STORAGE_KEYS.PENDING_CHANGES, teamChanges(2));
  const results = [];
  for (let sync = 1; sync <= 4; sync += 1) {
    results.push(await storage.recordApplyFailures(refs('t1'), 3));
  }
  expect(results).toEqual([[], [], [], refs('t1')]);
  const counts = (await storage.getPendingChanges()).map(
    ({ applyFailedCount }) => applyFailedCount,
  );
  expect(counts).toEqual([undefined, 4]);
});

describe('reconciliation', () => {
  const edited = { is_dirty: true, synced_at: null };

  test('queues only edits that the server never saw', async () => {
    await storage.transaction({
      events: [
        makeEvent({ id: 'derived', ...edited, is_derived: true }),
        makeEvent({ id: 'synced', is_dirty: true }),
        makeEvent({ id: 'deleted', ...edited, deleted_at: day(1) }),
        makeEvent({ id: 'clean', synced_at: null }),
        makeEvent({ id: 'lost', ...edited, name: 'Club race' }),
      ],
    });
    await storage.setCycleSettings({
      a: { athlete_id: 'a', share_phases_with_coach: true, updated_at: day(1), ...edited },
    });
    expect(await storage.reconcilePendingChanges()).toBe(2);
    expect(await storage.getPendingChanges()).toMatchObject([
      { type: 'event', action: 'update', id: 'lost', data: { name: 'Club race' } },
      { type: 'cycle_settings', id: 'a', data: { id: 'a', share_phases_with_coach: true } },
    ]);
    expect(await storage.reconcilePendingChanges()).toBe(0);
  });

  test('a session takes its live shots along, then those removed', async () => {
    const shot = (id: string, fields = {}) => makeShot({ id, shooting_session_id: 's', ...fields });
    await storage.setShootingSessions([makeShootingSession({ id: 's', ...edited })]);
    await storage.setShots([shot('1'), shot('2'), shot('old', { deleted: true })]);
    await storage.recordDeletedShots([
      shot('2'),
      shot('3'),
      shot('4', { shooting_session_id: 'x' }),
    ]);
    await storage.reconcilePendingChanges();
    const [change] = await storage.getPendingChanges();
    expect(change!.data.shots).toEqual([shot('1'), shot('2'), shot('3', { deleted: true })]);
  });

  test('what waits for another device leaves room for what can go', async () => {
    const waiting = teamChanges(500).map((change) => ({ ...change, keptFor: AWAITS_OWNER }));
    const own = { ...teamChange('own', day(3)), isSentAgain: true };
    await store(STORAGE_KEYS.PENDING_CHANGES, waiting);
    await store(STORAGE_KEYS.LOST_BY_SERVER, [own]);
    expect(await storage.reconcilePendingChanges()).toBe(1);
    expect((await storage.getPendingChanges()).at(-1)).toEqual(own);
  });

  test('backed-up changes come back as they were, but not over newer ones', async () => {
    const backedUp = { ...teamChange('b', day(3)), action: 'delete' as const, applyFailedCount: 2 };
    await store(STORAGE_KEYS.PENDING_CHANGES, [teamChange('a', day(5))]);
    await store(STORAGE_KEYS.TRIMMED_CHANGES_BACKUP, [teamChange('a', day(1)), backedUp]);
    expect(await storage.reconcilePendingChanges()).toBe(1);
    expect(await storage.getPendingChanges()).toEqual([teamChange('a', day(5)), backedUp]);
    expect(await storage.getTrimmedChangesBackup()).toEqual([]);
  });

  test.each(['[{"type":"te', '@@chunked:abc:2@@', 'too long'])(
    'mends a queue that reads %s',
    async (damaged) => {
      await storage.setTeams([makeTeam({ id: 't', ...edited })]);
      await rows.setItem(STORAGE_KEYS.PENDING_CHANGES, damaged);
      const multiGet: KeyValueStore['multiGet'] = async (keys) => {
        const read = await rows.multiGet(keys);
        if (read.some(([, text]) => text === 'too long')) throw new Error('Row too big to fit');
        return read;
      };
      const next = openTestStorage({ ...rows, multiGet });
      await expect(next.getPendingChanges()).rejects.toThrow('cannot be read');
      await next.reconcilePendingChanges();
      expect(await queuedIn(next)).toEqual(['update team t']);
    },
  );
});

test('discarded changes are gone for good, and the next sync asks for everything', async () => {
  const seen = { is_dirty: false, synced_at: day(1) };
  await storage.transaction({
    teams: [makeTeam({ id: 'edited', name: 'U20', ...seen }), makeTeam({ id: 'deleted', ...seen })],
  });
  await storage.setPullState({ cursor: day(1) });
  await storage.updateTeam('edited', { name: 'U23' });
  await storage.deleteTeam('deleted');
  await storage.addShootingSession(makeShootingSession({ id: 'new' }), [
    makeShot({ shooting_session_id: 'new' }),
  ]);
  await store(STORAGE_KEYS.TRIMMED_CHANGES_BACKUP, [teamChange('aside')]);
  expect(await storage.countUnsent()).toEqual({ created: 1, changed: 3 });

  await storage.clearPendingChanges();
  expect(await storage.reconcilePendingChanges()).toBe(0);
  expect(await queuedIn(storage)).toEqual([]);
  expect(await storage.getTeams()).toMatchObject([{ id: 'edited', name: 'U20' }]);
  expect([await storage.getShootingSessions(), await storage.getShots()]).toEqual([[], []]);
  expect(await storage.getLastSync()).toBeNull();
});

test('discarded edits of a plan and of a shooting give back what stood in them', async () => {
  const plan = makeTrainingPlan({ is_dirty: false });
  const [week] = plan.weeks!;
  const [session] = week!.plannedSessions!;
  const shooting = makeShootingSession({ id: 's', is_dirty: false });
  const [kept, removed, added] = ['kept', 'removed', 'added'].map((id) =>
    makeShot({ id, shooting_session_id: 's' }),
  );
  const shots = [kept!, removed!];
  await storage.transaction({ trainingPlans: [plan], shootingSessions: [shooting], shots });
  const weeks = [
    { ...week!, notes: 'Altitude', plannedSessions: [{ ...session!, title: 'Hills' }] },
    { ...week!, id: 'new', plannedSessions: [{ ...session!, id: 'further' }] },
  ];
  await storage.updateTrainingPlan(plan.id, { weeks }, plan);
  const edited = [{ ...kept!, position_x: 1 }, added!];
  await storage.addShootingSession(shooting, edited, { session: shooting, shots });

  await storage.clearPendingChanges();
  const [stored] = await storage.getTrainingPlans();
  expect(stored!.weeks).toMatchObject([{ ...week, plannedSessions: [{ title: session!.title }] }]);
  expect(await storage.getShots()).toMatchObject([{ ...kept }, { id: 'removed' }]);
});
