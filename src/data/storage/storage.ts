import { logger } from '@/app/shared/logger';
import { type RecordKind, recordKinds } from '@/app/shared/recordKinds';
import { secureStorage } from '@/data/secure/secureStorage';
import { formatBytes, getStringByteSize } from './byteSize';
import { chunkedStorage } from './chunkedStorage';
import { type CollectionName, isLongCollection, recordKey } from './collections';
import { DEVICE_LOCAL_USER_KEYS, INSTALL_SCOPED_KEYS, STORAGE_KEYS } from './keys';
import { MAX_PENDING_CHANGES, type PendingChange } from './pendingChange';
import { SignedInUser } from './signedInUser';
import { putRows } from './storageCore';
import { type SyncAttempt, type SyncMetrics, withAttempt, zeroSyncMetrics } from './syncMetrics';

export interface StorageHealthReport {
  totalSizeBytes: number;
  totalSizeFormatted: string;
  keyCount: number;
  status: 'healthy' | 'warning' | 'critical';
  /** The five largest values, largest first. */
  largestKeys: { key: string; sizeBytes: number }[];
  pendingChangesCount: number;
}

export interface StorageCleanupResult {
  freedBytes: number;
  actions: string[];
}

const WARNING_SIZE = 5 * 1024 ** 2;
const CRITICAL_SIZE = 8 * 1024 ** 2;

/** The collections in which an interrupted write of an older build could leave a record twice. */
const repairedCollections = [
  'athletes',
  'events',
  'eventAthletes',
  'equipment',
  'athleteEquipment',
  'equipmentMaintenance',
  'teams',
  'athleteTeams',
  'zeroingGroups',
  'shootingSessions',
  'shots',
  'zeroingCells',
] as const satisfies CollectionName[];

/** Everything that the app keeps between two runs. `storage` is the one instance. */
export class StorageService extends SignedInUser {
  static readonly DEVICE_LOCAL_USER_KEYS = DEVICE_LOCAL_USER_KEYS;
  static readonly INSTALL_SCOPED_KEYS = INSTALL_SCOPED_KEYS;

  /** Fails when a secret could not be removed: the next start would sign the old user in again. */
  async clearAll({ includeDeviceLocal = false } = {}): Promise<void> {
    logger.info('[StorageService] Clearing all data', { includeDeviceLocal });
    const kept = new Set([
      ...INSTALL_SCOPED_KEYS,
      ...(includeDeviceLocal ? [] : DEVICE_LOCAL_USER_KEYS),
    ]);
    const all = [...Object.values(STORAGE_KEYS), ...Object.values(recordKinds).map(recordKey)];
    const cleared = [...new Set(all)].filter((key) => !kept.has(key));
    const removals = await this.exclusively(() =>
      Promise.allSettled(cleared.map((key) => this.values.remove(key))),
    );
    const failed = removals.filter(({ status }) => status === 'rejected').length;
    if (failed > 0) logger.warn('[StorageService] Some keys failed to clear:', failed);
    if (!(await this.secure.clearAll()) && !(await this.secure.clearAll())) {
      throw new Error('The stored session could not be removed from this device');
    }
    logger.info('[StorageService] All data cleared', {
      cleared: cleared.length,
      preserved: kept.size,
    });
  }

  /** Run at each start. Writes only the collections in which it found something. */
  repairDuplicates(lists: 'short' | 'long'): Promise<void> {
    return this.change(async (draft) => {
      for (const name of repairedCollections) {
        if (isLongCollection(name) !== (lists === 'long')) continue;
        const rows = await draft.rows(name);
        const live = rows.some(isDeletedShot) ? rows.filter((row) => !isDeletedShot(row)) : rows;
        if (rows.length > 0) putRows(draft, name, live);
      }
    });
  }

  getSyncMetrics(): Promise<SyncMetrics> {
    return this.value(STORAGE_KEYS.SYNC_METRICS, zeroSyncMetrics);
  }

  recordSyncAttempt(attempt: SyncAttempt): Promise<void> {
    return this.editSyncMetrics((metrics) => withAttempt(metrics, attempt));
  }

  recordConflictResolved(): Promise<void> {
    return this.editSyncMetrics((metrics) => ({
      ...metrics,
      resolvedConflicts: metrics.resolvedConflicts + 1,
    }));
  }

  updateSyncMetrics(patch: Partial<SyncMetrics>): Promise<void> {
    return this.editSyncMetrics((metrics) => ({ ...metrics, ...patch }));
  }

  resetSyncMetrics(): Promise<void> {
    return this.editSyncMetrics(() => zeroSyncMetrics);
  }

  async checkStorageHealth(): Promise<StorageHealthReport> {
    try {
      const keys = await this.texts.getAllKeys();
      const sizes = (await this.texts.multiGet(keys))
        .filter(([, text]) => text)
        .map(([key, text]) => ({ key, sizeBytes: getStringByteSize(text!) }))
        .sort((a, b) => b.sizeBytes - a.sizeBytes);
      const totalSizeBytes = sizes.reduce((sum, { sizeBytes }) => sum + sizeBytes, 0);
      const totalSizeFormatted = formatBytes(totalSizeBytes);
      const queue = await this.value<PendingChange[]>(STORAGE_KEYS.PENDING_CHANGES, []);
      return {
        totalSizeBytes,
        totalSizeFormatted,
        keyCount: keys.length,
        status: sizeStatus(totalSizeBytes, totalSizeFormatted),
        largestKeys: sizes.slice(0, 5),
        pendingChangesCount: queue.length,
      };
    } catch (error) {
      logger.error('[StorageService] Failed to check storage health:', error);
      return {
        totalSizeBytes: 0,
        totalSizeFormatted: 'Unknown',
        keyCount: 0,
        status: 'warning',
        largestKeys: [],
        pendingChangesCount: 0,
      };
    }
  }

  async cleanupStorage(): Promise<StorageCleanupResult> {
    try {
      return await this.lock.withLock(async () => {
        const queue = await this.readQueue();
        const surplus = queue.length - MAX_PENDING_CHANGES;
        if (surplus <= 0) return { freedBytes: 0, actions: [] };
        await this.writeQueue(queue);
        const size = (changes: PendingChange[]) => getStringByteSize(JSON.stringify(changes));
        const freedBytes = size(queue) - size(await this.readQueue());
        return { freedBytes, actions: [`Trimmed ${surplus} old pending changes`] };
      });
    } catch (error) {
      logger.error('[StorageService] Storage cleanup failed:', error);
      return { freedBytes: 0, actions: ['Cleanup failed'] };
    }
  }

  /** After the health consent was withdrawn. */
  clearHealthData(): Promise<void> {
    return this.clearWithdrawn('health_data', [
      STORAGE_KEYS.FITNESS_AGGREGATES,
      STORAGE_KEYS.HEALTH_SETTINGS,
      STORAGE_KEYS.PENDING_HEALTH_ITEMS,
      STORAGE_KEYS.PENDING_WORKOUTS,
    ]);
  }

  /** After the cycle consent was withdrawn. */
  clearCycleData(): Promise<void> {
    return this.clearWithdrawn('cycle_data');
  }

  /**
   * Nothing of it may lie on the device any more, nor be offered to the server later. The lists held
   * other athletes' records too, which only a pull of everything can bring back.
   */
  private async clearWithdrawn(
    consent: RecordKind['consent'],
    furtherKeys: readonly string[] = [],
  ): Promise<void> {
    const kinds = Object.values<RecordKind>(recordKinds).filter((kind) => kind.consent === consent);
    const types = kinds.map(({ type }) => type);
    const keys = [...kinds.map(recordKey), ...furtherKeys];
    await this.exclusively(async () => {
      const values = new Map<string, unknown>(keys.map((key) => [key, undefined]));
      for (const key of [
        STORAGE_KEYS.PENDING_CHANGES,
        STORAGE_KEYS.TRIMMED_CHANGES_BACKUP,
        STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE,
      ]) {
        const changes = await this.value<PendingChange[]>(key, []);
        const left = changes.filter(({ type }) => !types.includes(type));
        if (left.length < changes.length) values.set(key, left.length > 0 ? left : undefined);
      }
      await this.texts.removeItem(STORAGE_KEYS.LAST_SYNC);
      await this.write(values);
    });
    // A log only says what to leave out; the text itself goes when the list is written anew.
    await this.foldLogs();
  }

  private editSyncMetrics(edit: (metrics: SyncMetrics) => SyncMetrics): Promise<void> {
    return this.change(async (draft) => {
      draft.set(
        STORAGE_KEYS.SYNC_METRICS,
        edit(await draft.get(STORAGE_KEYS.SYNC_METRICS, zeroSyncMetrics)),
      );
    });
  }
}

function isDeletedShot(row: { id: string; deleted?: boolean }): boolean {
  return Boolean(row.deleted);
}

function sizeStatus(bytes: number, formatted: string): StorageHealthReport['status'] {
  if (bytes >= CRITICAL_SIZE) {
    logger.error(
      `[StorageService] Storage size ${formatted} exceeds the critical threshold of ${formatBytes(CRITICAL_SIZE)}`,
    );
    return 'critical';
  }
  if (bytes >= WARNING_SIZE) {
    logger.warn(
      `[StorageService] Storage size ${formatted} approaches the limit, warning from ${formatBytes(WARNING_SIZE)}`,
    );
    return 'warning';
  }
  return 'healthy';
}

export const storage = new StorageService(chunkedStorage, secureStorage);

/** Completes when no save of sessions or diary rows is running. */
export const waitForWrites = () => storage.waitForWrites();
