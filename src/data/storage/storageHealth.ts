import { logger } from '@/shared/logger';
import { formatBytes, getStringByteSize } from './byteSize';
import { type CollectionName, isLongCollection } from './collections';
import { STORAGE_KEYS } from './keys';
import { MAX_PENDING_CHANGES, type PendingChange } from './pendingChange';
import { listOfRow } from './shelfNames';
import { putRows, type StorageCore } from './storageCore';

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

/** How full the device is, and what helps. */
export function storageHealth(core: StorageCore) {
  return {
    /** Run at each start, for the short lists first. Writes only the collections in which it found something. */
    repairDuplicates(lists?: 'short' | 'long'): Promise<void> {
      return core.change(async (draft) => {
        for (const name of repairedCollections) {
          if (lists && isLongCollection(name) !== (lists === 'long')) continue;
          const rows = await draft.rows(name);
          const live = rows.some(isDeletedShot) ? rows.filter((row) => !isDeletedShot(row)) : rows;
          if (rows.length > 0) putRows(draft, name, live);
        }
      });
    },

    async checkStorageHealth(): Promise<StorageHealthReport> {
      try {
        const keys = await core.texts.getAllKeys();
        const sizeByKey = new Map<string, number>();
        for (const [name, text] of await core.texts.multiGet(keys)) {
          const key = listOfRow(name);
          sizeByKey.set(key, (sizeByKey.get(key) ?? 0) + getStringByteSize(text ?? ''));
        }
        const sizes = [...sizeByKey]
          .map(([key, sizeBytes]) => ({ key, sizeBytes }))
          .sort((a, b) => b.sizeBytes - a.sizeBytes);
        const totalSizeBytes = sizes.reduce((sum, { sizeBytes }) => sum + sizeBytes, 0);
        const totalSizeFormatted = formatBytes(totalSizeBytes);
        const queue = await core.value<PendingChange[]>(STORAGE_KEYS.PENDING_CHANGES, []);
        return {
          totalSizeBytes,
          totalSizeFormatted,
          keyCount: sizes.length,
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
    },

    async cleanupStorage(): Promise<StorageCleanupResult> {
      try {
        return await core.lock.withLock(async () => {
          const queue = await core.readQueue();
          const surplus = queue.length - MAX_PENDING_CHANGES;
          if (surplus <= 0) return { freedBytes: 0, actions: [] };
          await core.writeQueue(queue);
          const size = (changes: PendingChange[]) => getStringByteSize(JSON.stringify(changes));
          const freedBytes = size(queue) - size(await core.readQueue());
          return { freedBytes, actions: [`Trimmed ${surplus} old pending changes`] };
        });
      } catch (error) {
        logger.error('[StorageService] Storage cleanup failed:', error);
        return { freedBytes: 0, actions: ['Cleanup failed'] };
      }
    },
  };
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
