import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { makeShootingSession, makeShot } from '@/testing/factories';
import { createMemoryKeyValueStore, withFaults } from '@/testing/memoryKeyValueStore';
import { openTestStorage } from '@/testing/openTestStorage';
import { CHUNK_SIZE } from './chunks';
import { collectionKeys } from './collections';

interface Lists {
  shootingSessions: ShootingSession[];
  shots: Shot[];
}

const byId = <Row extends { id: string }>(rows: readonly Row[]) =>
  [...rows].sort((a, b) => (a.id < b.id ? -1 : 1));

/** The order of the sessions doesn't count, that of a session's shots does. */
const sorted = ({ shootingSessions, shots }: Lists) => ({
  shootingSessions: byId(shootingSessions),
  shots: Map.groupBy(shots, (shot) => shot.shooting_session_id),
});

async function storedIn(rows: ReturnType<typeof createMemoryKeyValueStore>): Promise<Lists> {
  const storage = openTestStorage(rows);
  return {
    shootingSessions: await storage.getShootingSessions(),
    shots: await storage.getShots(),
  };
}

test.each([1, 2, 3, 4, 5])(
  'sessions move between athletes and years with their shots, over faults and restarts, seed %i',
  async (seed) => {
    let state = seed;
    const random = (limit: number) => {
      state = (state * 48271) % 2147483647;
      return state % limit;
    };
    const rows = createMemoryKeyValueStore();
    let writesLeft = Number.POSITIVE_INFINITY;
    const beforeWrite = () => {
      writesLeft -= 1;
      if (writesLeft < 0) throw new Error('full');
    };
    const start = () => openTestStorage(withFaults(rows, { beforeWrite }));
    let storage = start();
    let lists: Lists = { shootingSessions: [], shots: [] };
    let failures = 0;
    for (let round = 0; round < 200; round += 1) {
      const id = `s${random(6)}`;
      const session = makeShootingSession({
        id,
        athlete_id: `a${random(3)}`,
        session_date: `${2024 + random(3)}-05-01`,
        notes: 'x'.repeat(random(20) === 0 ? 2 * CHUNK_SIZE : 10),
      });
      const others = lists.shootingSessions.filter((row) => row.id !== id);
      const shots = lists.shots.filter((shot) => shot.shooting_session_id !== id);
      const added = Array.from({ length: random(4) }, (_, number) =>
        makeShot({ id: `${id}/${number}`, shooting_session_id: id, position_x: round }),
      );
      // A session alone leaves its shots as they are; shots may also be there without one.
      const next = [
        { shootingSessions: [...others, session], shots: [...shots, ...added] },
        { shootingSessions: [...others, session], shots: lists.shots },
        { shootingSessions: others, shots },
        { shootingSessions: others, shots: [...shots, ...added] },
      ][random(4)]!;
      writesLeft = random(3) === 0 ? random(2) : Number.POSITIVE_INFINITY;
      if (await storage.transaction(next)) lists = next;
      else failures += 1;
      writesLeft = Number.POSITIVE_INFINITY;
      if (random(10) === 0) await storage.foldLogs();
      if (random(5) === 0) storage = start();
      expect(sorted(await storedIn(rows))).toEqual(sorted(lists));
      const part = (await openTestStorage(rows).readAthlete('a1'))!.lists;
      const own = lists.shootingSessions.filter((row) => row.athlete_id === 'a1');
      const ids = new Set(own.map((row) => row.id));
      const partOf = (key: string) => part.get(key)!.added as never;
      expect(
        sorted({
          shootingSessions: partOf(collectionKeys.shootingSessions),
          shots: partOf(collectionKeys.shots),
        }),
      ).toEqual(
        sorted({
          shootingSessions: own,
          shots: lists.shots.filter((shot) => ids.has(shot.shooting_session_id)),
        }),
      );
    }
    expect(failures).toBeGreaterThan(10);
  },
);

test('lists that an older version left as one value each are read, and move with the next write', async () => {
  const sessions = ['a', 'b'].map((id) => makeShootingSession({ id }));
  const shots = sessions.map(({ id }) => makeShot({ id: `shot ${id}`, shooting_session_id: id }));
  const rows = createMemoryKeyValueStore();
  await rows.multiSet([
    [collectionKeys.shootingSessions, JSON.stringify(sessions)],
    [collectionKeys.shots, JSON.stringify(shots)],
  ]);
  expect(await storedIn(rows)).toEqual({ shootingSessions: sessions, shots });
  const storage = openTestStorage(rows);
  expect(await storage.readAthlete(sessions[0]!.athlete_id)).toBeNull();
  const full = withFaults(rows, {
    beforeWrite: () => {
      throw new Error('full');
    },
  });
  expect(await openTestStorage(full).transaction({ shots: [] })).toBe(false);
  expect(await storedIn(rows)).toEqual({ shootingSessions: sessions, shots });
  await storage.updateShootingSession('b', { notes: 'new' });
  expect(await rows.getItem(collectionKeys.shots)).toBeNull();
  const moved = { shootingSessions: [sessions[0], { ...sessions[1], notes: 'new' }], shots };
  expect(await storedIn(rows)).toEqual(moved);
});

test('years of records that come in several steps stand whole or not at all', async () => {
  const rows = createMemoryKeyValueStore();
  const notes = 'x'.repeat(CHUNK_SIZE / 8);
  const sessions = Array.from({ length: 300 }, (_, number) =>
    makeShootingSession({ id: `${number}`, athlete_id: `${number % 40}`, notes }),
  );
  let writesLeft = 2;
  const failing = withFaults(rows, {
    beforeWrite: () => {
      writesLeft -= 1;
      if (writesLeft < 0) throw new Error('full');
    },
  });
  // What was written ahead can't be removed either, and still counts nowhere.
  expect(await openTestStorage(failing).transaction({ shootingSessions: sessions })).toBe(false);
  expect((await rows.getAllKeys()).length).toBeGreaterThan(0);
  expect((await storedIn(rows)).shootingSessions).toEqual([]);
  const storage = openTestStorage(rows);
  await storage.setShootingSessions(sessions.slice(0, 5));
  await storage.forgetValues();
  await storage.getShootingSessions();
  await storage.foldLogs();
  expect((await rows.getAllKeys()).filter((name) => name.includes('#shelf#'))).toHaveLength(5);
  expect((await storedIn(rows)).shootingSessions).toHaveLength(5);
  await storage.setShootingSessions(sessions);
  expect((await storedIn(rows)).shootingSessions).toHaveLength(300);
  const texts = await rows.multiGet(await rows.getAllKeys());
  expect(texts.every(([, text]) => text!.length <= CHUNK_SIZE)).toBe(true);
});

test.each([false, true])(
  'what was deleted leaves the device when its logs are folded, after a restart: %s',
  async (isRestarted) => {
    const rows = createMemoryKeyValueStore();
    const sessions = Array.from({ length: 100 }, (_, id) =>
      makeShootingSession({ id: `s${id}`, notes: `note ${id}.` }),
    );
    let storage = openTestStorage(rows);
    await storage.setShootingSessions(sessions);
    await storage.setShootingSessions(sessions.slice(1));
    if (isRestarted) {
      storage = openTestStorage(rows);
      await storage.getShootingSessions();
    }
    await storage.foldLogs();
    const texts = JSON.stringify(await rows.multiGet(await rows.getAllKeys()));
    expect(['note 0.', 'note 1.'].filter((note) => texts.includes(note))).toEqual(['note 1.']);
  },
);
