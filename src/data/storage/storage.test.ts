import type { KeyValueStore } from '@/platform/keyValueStore.types';
import {
  makeAthlete,
  makeDailySleep,
  makeFemaleCycle,
  makeShot,
  makeTeam,
  makeUser,
} from '@/testing/factories';
import { createMemoryKeyValueStore } from '@/testing/memoryKeyValueStore';
import { createMemorySecureStore } from '@/testing/memorySecureStore';
import { openTestStorage, queuedIn } from '@/testing/openTestStorage';
import { CHUNK_SIZE } from './chunks';
import { collectionKeys } from './collections';
import {
  DEVICE_LOCAL_USER_KEYS,
  ENTRY_DRAFT_PREFIX,
  INSTALL_SCOPED_KEYS,
  STORAGE_KEYS,
} from './keys';
import type { StorageService } from './storage';

let rows: KeyValueStore;
let storage: StorageService;

beforeEach(() => {
  rows = createMemoryKeyValueStore();
  storage = openTestStorage(rows);
});

describe('clearing', () => {
  test.each([
    { includeDeviceLocal: false, kept: [...DEVICE_LOCAL_USER_KEYS, ...INSTALL_SCOPED_KEYS] },
    { includeDeviceLocal: true, kept: INSTALL_SCOPED_KEYS },
  ])('with device-local settings $includeDeviceLocal', async ({ includeDeviceLocal, kept }) => {
    const foreign = '@kestrova:theme_mode';
    const keys = [...Object.values(STORAGE_KEYS), `${ENTRY_DRAFT_PREFIX}ida`, foreign];
    await rows.multiSet(keys.map((key) => [key, '[]']));
    await storage.setAthletes([makeAthlete({ firstname: 'x'.repeat(CHUNK_SIZE) })]);
    await storage.setUser(makeUser());
    await storage.setToken('secret');
    await storage.clearAll({ includeDeviceLocal });
    expect((await rows.getAllKeys()).sort()).toEqual([...kept, foreign].sort());
    expect([
      await storage.getAthletes(),
      await storage.getUser(),
      await storage.getToken(),
    ]).toEqual([[], null, null]);
  });

  test.each([
    { failures: 1, result: 'cleared' },
    { failures: 2, result: 'The stored session could not be removed from this device' },
  ])('with secrets that resist $failures times: $result', async ({ failures, result }) => {
    const secrets = createMemorySecureStore();
    let failuresLeft = failures;
    const resisting = {
      ...secrets,
      remove: async (service: string) => {
        if (service === 'com.kestrova.mobile' && failuresLeft-- > 0) throw new Error('locked');
        await secrets.remove(service);
      },
    };
    storage = openTestStorage(rows, resisting);
    await storage.setToken('secret');
    await storage.setTeams([makeTeam()]);
    const outcome = await storage.clearAll().then(
      () => 'cleared',
      (error) => error.message,
    );
    expect(outcome).toBe(result);
    expect(await storage.getToken()).toBe(failures > 1 ? 'secret' : null);
    expect(await rows.getAllKeys()).toEqual([]);
  });
});

test('the repair at start keeps the newer of two records and drops removed shots', async () => {
  const athlete = (id: string, firstname: string) => makeAthlete({ id, firstname });
  const athletes = [athlete('a', 'old'), athlete('b', 'other'), athlete('a', 'new')];
  const shots = [makeShot({ id: 'live' }), makeShot({ id: 'removed', deleted: true })];
  const teams = JSON.stringify([makeTeam()], null, 1);
  await rows.multiSet([
    [collectionKeys.athletes, JSON.stringify(athletes)],
    [collectionKeys.shots, JSON.stringify(shots)],
    [collectionKeys.teams, teams],
  ]);
  await storage.repairDuplicates('short');
  await storage.repairDuplicates('long');
  const stored = async (key: string) => JSON.parse((await rows.getItem(key))!);
  expect(await stored(collectionKeys.athletes)).toEqual([athletes[2], athletes[1]]);
  expect(await openTestStorage(rows).getShots()).toEqual([shots[0]]);
  expect(await rows.getItem(collectionKeys.teams)).toBe(teams);
});

test('the statistics of the syncs add up', async () => {
  const none = { conflictCount: 0, entitiesSynced: {} };
  await Promise.all([
    storage.recordSyncAttempt({
      success: true,
      durationMs: 200,
      conflictCount: 2,
      entitiesSynced: { athletes: 3 },
    }),
    storage.recordSyncAttempt({ success: false, durationMs: 400, ...none }),
    storage.recordConflictResolved(),
  ]);
  expect(await openTestStorage(rows).getSyncMetrics()).toEqual({
    totalSyncs: 2,
    successfulSyncs: 1,
    failedSyncs: 1,
    lastSuccessfulSync: expect.any(String),
    lastFailedSync: expect.any(String),
    totalConflicts: 2,
    resolvedConflicts: 1,
    averageSyncDurationMs: 300,
    entitiesSynced: { athletes: 3, shootingSessions: 0, events: 0, equipment: 0, teams: 0 },
  });
  await storage.clearAll();
  await storage.recordSyncAttempt({ success: true, durationMs: 50, ...none });
  expect(await storage.getSyncMetrics()).toMatchObject({
    totalSyncs: 1,
    averageSyncDurationMs: 50,
  });
});

test.each([
  { bytes: 5 * 1024 ** 2 - 1, status: 'healthy' },
  { bytes: 5 * 1024 ** 2, status: 'warning' },
  { bytes: 8 * 1024 ** 2, status: 'critical' },
])('$bytes stored bytes are $status', async ({ bytes, status }) => {
  // Two bytes a character, over the chunked layer and in a row of another subsystem.
  await storage.setLanguage('ř'.repeat(2 * 1024 ** 2));
  await rows.setItem('other', 'x'.repeat(bytes - 4 * 1024 ** 2));
  expect(await storage.checkStorageHealth()).toMatchObject({
    totalSizeBytes: bytes,
    status,
    keyCount: 2,
    largestKeys: expect.arrayContaining([{ key: STORAGE_KEYS.LANGUAGE, sizeBytes: 4 * 1024 ** 2 }]),
  });
});

test('a queue over its cap is cut to the newest changes', async () => {
  const change = (day: number) => ({
    type: 'team',
    action: 'update',
    id: String(day),
    data: {},
    timestamp: new Date(Date.UTC(2026, 0, day)).toISOString(),
  });
  const queue = Array.from({ length: 1003 }, (_, day) => change(1003 - day));
  await rows.setItem(STORAGE_KEYS.PENDING_CHANGES, JSON.stringify(queue));
  const { freedBytes, actions } = await storage.cleanupStorage();
  expect(actions).toEqual(['Trimmed 3 old pending changes']);
  expect(freedBytes).toBe(JSON.stringify([change(1), change(2), change(3)]).length - 1);
  expect((await storage.getTrimmedChangesBackup()).map(({ id }) => id)).toEqual(['1', '2', '3']);
  expect(await storage.cleanupStorage()).toEqual({ freedBytes: 0, actions: [] });
});

describe('after a consent was withdrawn', () => {
  const secret = 'slept badly';

  async function deviceText(): Promise<string> {
    return JSON.stringify(await rows.multiGet(await rows.getAllKeys()));
  }

  test('no trace of the health data is left, and the rest stays', async () => {
    await storage.addTeam(makeTeam({ id: 't', name: 'x'.repeat(CHUNK_SIZE) }));
    const night = (id: string) => makeDailySleep({ id, date: id, notes: secret });
    await storage.addDailySleep(night('queued'));
    await storage.addFemaleCycle(makeFemaleCycle({ id: 'c' }));
    const changes = JSON.stringify(await storage.getPendingChanges());
    await rows.setItem(STORAGE_KEYS.TRIMMED_CHANGES_BACKUP, changes);
    await rows.setItem(STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE, changes);
    await storage.updateHealthSettings({ health_enabled: true });
    expect(await deviceText()).toContain(secret);

    await storage.clearHealthData();
    expect(await deviceText()).not.toContain(secret);
    expect(await queuedIn(storage)).toEqual(['create team t', 'create female_cycle c']);
    expect((await storage.getHealthSettings()).health_enabled).toBe(false);

    await storage.clearCycleData();
    expect(await queuedIn(storage)).toEqual(['create team t']);
    expect(await openTestStorage(rows).getFemaleCycles()).toEqual([]);
  });

  test('a sync that is just looking for lost edits queues none of it again', async () => {
    for (let head = 0; head < 300; head += 5) {
      storage = openTestStorage();
      await storage.setDailySleeps([makeDailySleep({ is_dirty: true, synced_at: null })]);
      const sync = storage.reconcilePendingChanges();
      for (let step = 0; step < head; step += 1) await null;
      await Promise.all([sync, storage.clearHealthData()]);
      expect(await queuedIn(storage)).toEqual([]);
    }
  });
});
