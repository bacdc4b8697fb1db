import { type SecureStorageService, secureStorage } from '@/data/secure/secureStorage';
import { cascadingDeletes } from './cascadingDeletes';
import { type ChunkedStorage, chunkedStorage } from './chunkedStorage';
import { clearing } from './clearing';
import { discardChanges } from './discardChanges';
import { healthImports } from './healthImports';
import { lostRecords } from './lostRecords';
import { pendingChanges } from './pendingChanges';
import { recordWrites } from './recordWrites';
import { sentCalls } from './sentCalls';
import { sessionWrites } from './sessionWrites';
import { storedSettings } from './settings';
import { signedInUser } from './signedInUser';
import { StorageCore } from './storageCore';
import { storageHealth } from './storageHealth';
import { storedLists } from './storedLists';
import { storedSyncMetrics } from './syncMetrics';

/** Everything that the app keeps between two runs. */
export function openStorage(texts: ChunkedStorage, secure: SecureStorageService) {
  const core = new StorageCore(texts);
  const {
    listeners,
    change,
    rehearse,
    transaction,
    waitForWrites,
    foldLogs,
    forgetValues,
    readAll,
    readAthlete,
  } = core;
  const settings = storedSettings(core);
  const sessions = sessionWrites(core);
  const queue = pendingChanges(core);
  return {
    listeners,
    change,
    rehearse,
    transaction,
    waitForWrites,
    foldLogs,
    forgetValues,
    readAll,
    readAthlete,
    ...queue,
    ...discardChanges(core, queue),
    ...settings,
    ...storedLists(core),
    ...recordWrites(core),
    ...sessions,
    ...cascadingDeletes(core, sessions.deleteShootingSession),
    ...signedInUser(core, secure, settings),
    ...storedSyncMetrics(core),
    ...storageHealth(core),
    ...healthImports(core),
    ...lostRecords(core),
    ...sentCalls(core),
    ...clearing(core, secure),
  };
}

export type StorageService = ReturnType<typeof openStorage>;

/** The one instance. */
export const storage = openStorage(chunkedStorage, secureStorage);

/** Completes when no save of sessions or diary rows is running. */
export const waitForWrites = storage.waitForWrites;
