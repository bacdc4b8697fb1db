import type { KeyValueStore } from '@/platform/keyValueStore.types';
import {
  makeAthlete,
  makeAthleteTeam,
  makeShootingSession,
  makeTeam,
  makeTrainingPlan,
} from '@/testing/factories';
import { createMemoryKeyValueStore, withFaults } from '@/testing/memoryKeyValueStore';
import { openTestStorage, queuedIn } from '@/testing/openTestStorage';
import { CHUNK_SIZE } from './chunks';
import { STORAGE_KEYS } from './keys';
import type { StorageService } from './storage';

const ids = (rows: readonly { id: string }[]) => rows.map(({ id }) => id);
const numbers = (count: number) => Array.from({ length: count }, (_, index) => String(index));
const long = 'x'.repeat(CHUNK_SIZE / 4);

let rows: KeyValueStore;
let storage: StorageService;

beforeEach(() => {
  rows = createMemoryKeyValueStore();
  storage = openTestStorage(rows);
});

describe('a transaction', () => {
  test('writes what it names, each id once, and leaves the rest', async () => {
    await storage.setTeams([makeTeam()]);
    await storage.setAthletes([makeAthlete()]);
    const [first, other, last] = [
      makeTrainingPlan({ id: 'a', name: 'old' }),
      makeTrainingPlan({ id: 'b' }),
      makeTrainingPlan({ id: 'a', name: 'new' }),
    ];
    expect(await storage.transaction({ trainingPlans: [first, other, last], teams: [] })).toBe(
      true,
    );
    const next = openTestStorage(rows);
    expect(await next.getTrainingPlans()).toEqual([last, other]);
    expect(await next.getTeams()).toEqual([]);
    expect(await next.getAthletes()).toHaveLength(1);
    expect(await queuedIn(next)).toEqual([]);
  });

  describe('that fails', () => {
    const team = makeTeam({ name: 'old' });
    const changes = {
      teams: [makeTeam({ name: 'new' })],
      athletes: [makeAthlete({ notes: long.repeat(5) })],
      shootingSessions: [makeShootingSession()],
    };
    const corrupted = jest.fn();

    async function transactionOver(faulty: KeyValueStore) {
      await storage.setTeams([team]);
      const failing = openTestStorage(faulty);
      failing.listeners.corrupted = corrupted.mockClear();
      return { failing, result: await failing.transaction(changes).catch((error) => error) };
    }

    async function expectOldValues(...services: StorageService[]) {
      for (const service of services) {
        expect(await service.getTeams()).toEqual([team]);
        expect(await service.getAthletes()).toEqual([]);
        expect(await service.getShootingSessions()).toEqual([]);
      }
    }

    test.each([1, 2])('on a full device, from write %i on: the old values stand', async (from) => {
      const full = withFaults(rows, {
        beforeWrite: (number) => {
          if (number >= from) throw new Error('disk is full');
        },
      });
      const { failing, result } = await transactionOver(full);
      expect(result).toBe(false);
      expect(corrupted).not.toHaveBeenCalled();
      await expectOldValues(failing, openTestStorage(rows));
    });

    /** Writes only a part of several rows, as no device should, and fails. */
    function halfWriting(isBrokenAfterwards: boolean): KeyValueStore {
      let isBroken = false;
      const faults = {
        beforeWrite: () => {
          if (isBroken) throw new Error('broken');
        },
      };
      const multiSet: KeyValueStore['multiSet'] = async (pairs) => {
        if (pairs.length < 3) return rows.multiSet(pairs);
        await rows.multiSet(pairs.slice(1));
        isBroken = isBrokenAfterwards;
        throw new Error('half written');
      };
      return withFaults({ ...rows, multiSet }, faults);
    }

    test('half-way: what was written is taken back', async () => {
      const { failing, result } = await transactionOver(halfWriting(false));
      expect(result).toBe(false);
      expect(corrupted).not.toHaveBeenCalled();
      await expectOldValues(failing, openTestStorage(rows));
    });

    test('half-way and can not be taken back: the user is told', async () => {
      const { failing, result } = await transactionOver(halfWriting(true));
      expect(result.message).toBe(
        'Storage rollback failed: broken. App may be in inconsistent state. Please restart the app.',
      );
      expect(corrupted).toHaveBeenCalledTimes(1);
      expect(await failing.getTeams()).toEqual(await openTestStorage(rows).getTeams());
    });
  });
});

test('tasks that save at the same moment lose nothing', async () => {
  await storage.addTeam(makeTeam({ id: 'old' }));
  await Promise.all([
    ...numbers(20).flatMap((id) => [
      storage.addAthlete(makeAthlete({ id })),
      storage.addAthleteTeam(makeAthleteTeam({ id, athlete_id: id })),
      storage.updateTeam('old', { [`field${id}`]: id }),
    ]),
    storage.removePendingChanges([{ type: 'team', id: 'old' }], '2000-01-01'),
    storage.reconcilePendingChanges(),
  ]);
  const next = openTestStorage(rows);
  expect(ids(await next.getAthletes())).toEqual(numbers(20));
  expect(ids(await next.getAthleteTeams())).toEqual(numbers(20));
  expect(Object.keys((await next.getTeams())[0]!)).toEqual(
    expect.arrayContaining(numbers(20).map((id) => `field${id}`)),
  );
  expect(await next.getPendingChanges()).toHaveLength(41);
});

test('a list that its owner goes on changing is written each time', async () => {
  const teams = [makeTeam({ id: 'a' })];
  await storage.setTeams(teams);
  teams.push(makeTeam({ id: 'b' }));
  expect(await storage.getTeams()).toHaveLength(1);
  await storage.setTeams(teams);
  expect(await openTestStorage(rows).getTeams()).toHaveLength(2);
});

test('a list beyond one row takes edits, is folded, and the next start reads it', async () => {
  const expected = numbers(12).map((id) => makeAthlete({ id, firstname: long }));
  await storage.setAthletes(expected);
  const stored = await rows.multiGet(await rows.getAllKeys());
  expect(stored.every(([, text]) => text!.length <= CHUNK_SIZE)).toBe(true);

  const logRows = async () => (await rows.getAllKeys()).filter((key) => key.includes('#log'));
  for (let edit = 0; edit < 40; edit += 1) {
    const patch = { lastname: `edit ${edit}`, is_dirty: false };
    expected[edit % 12] = { ...expected[edit % 12]!, ...patch };
    await storage.updateAthlete(String(edit % 12), patch);
    expect(await openTestStorage(rows).getAthletes()).toEqual(expected);
  }
  expect((await logRows()).length).toBeLessThan(10);
  await storage.foldLogs();
  expect(await logRows()).toEqual([]);
  expect(await openTestStorage(rows).getAthletes()).toEqual(expected);
});

test('what another process wrote is there once everything is read again', async () => {
  await storage.setAthletes(numbers(5).map((id) => makeAthlete({ id, firstname: long })));
  await rows.setItem(STORAGE_KEYS.PENDING_CHANGES, '[{');
  await expect(storage.getPendingChanges()).rejects.toThrow('cannot be read');

  const other = openTestStorage(rows);
  await other.reconcilePendingChanges();
  await other.updateAthlete('1', { lastname: 'Other' });
  await storage.forgetValues();
  expect(await queuedIn(storage)).toEqual(['update athlete 1']);
  await storage.updateAthlete('2', { lastname: 'Own' });
  const names = (await openTestStorage(rows).getAthletes()).map(({ lastname }) => lastname);
  expect(names.slice(1, 3)).toEqual(['Other', 'Own']);
});

test('a start keeps the texts that are no JSON, the cursor of the last sync among them', async () => {
  const texts = [
    [STORAGE_KEYS.LAST_SYNC, '2026-03-01T10:00:00.000Z'],
    [STORAGE_KEYS.LANGUAGE, 'de'],
    [STORAGE_KEYS.DEVICE_ID, '7b1e-a2'],
  ] as const;
  await rows.multiSet(texts.map(([key, text]) => [key, text]));
  const opened = openTestStorage(rows);
  await opened.forgetValues();
  await opened.getAthletes();
  await opened.waitForWrites();
  expect(await rows.multiGet(texts.map(([key]) => key))).toEqual(texts);
});

test('the sync waits for saves of sessions, failed ones too, while others go on', async () => {
  let isFull = false;
  const faults = {
    beforeWrite: () => {
      if (isFull) throw new Error('full');
    },
  };
  storage = openTestStorage(withFaults(rows, faults));
  const save = (id: string) => storage.addShootingSession(makeShootingSession({ id }), []);
  await storage.waitForWrites();
  const saves = [save('a'), save('b')];
  const waited = storage.waitForWrites().then(() => storage.getShootingSessions());
  const other = storage.addTeam(makeTeam());
  expect(ids(await waited)).toEqual(['a', 'b']);
  await Promise.all([...saves, other]);

  isFull = true;
  const failing = save('c').catch((error) => error.message);
  await storage.waitForWrites();
  expect(await failing).toBe('full');
});
