import type { SecureStorageService } from '@/data/secure/secureStorage';
import { logger } from '@/shared/logger';
import { type RecordKind, recordKinds } from '@/shared/recordKinds';
import { recordKey } from './collections';
import {
  DEVICE_LOCAL_USER_KEYS,
  ENTRY_DRAFT_PREFIX,
  INSTALL_SCOPED_KEYS,
  STORAGE_KEYS,
} from './keys';
import type { PendingChange } from './pendingChange';
import type { StorageCore } from './storageCore';

/** What must leave the device. */
export function clearing(core: StorageCore, secure: SecureStorageService) {
  /**
   * Nothing of it may lie on the device any more, nor be offered to the server later. The lists held
   * other athletes' records too, which only a pull of everything can bring back.
   */
  async function clearWithdrawn(
    consent: RecordKind['consent'],
    furtherKeys: readonly string[] = [],
  ): Promise<void> {
    const kinds = Object.values<RecordKind>(recordKinds).filter((kind) => kind.consent === consent);
    const types = kinds.map(({ type }) => type);
    const keys = [...kinds.map(recordKey), ...furtherKeys];
    await core.exclusively(async () => {
      const values = new Map<string, unknown>(keys.map((key) => [key, undefined]));
      for (const key of [
        STORAGE_KEYS.PENDING_CHANGES,
        STORAGE_KEYS.TRIMMED_CHANGES_BACKUP,
        STORAGE_KEYS.LOST_BY_SERVER,
        STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE,
      ]) {
        const changes = await core.value<PendingChange[]>(key, []);
        const left = changes.filter(({ type }) => !types.includes(type));
        if (left.length < changes.length) values.set(key, left.length > 0 ? left : undefined);
      }
      await core.texts.removeItem(STORAGE_KEYS.LAST_SYNC);
      await core.write(values);
    });
    // A log only says what to leave out; the text itself goes when the list is written anew.
    await core.foldLogs();
  }

  async function removeDrafts(): Promise<void> {
    const { rows } = core.texts;
    await rows.multiRemove(await rows.getAllKeys(ENTRY_DRAFT_PREFIX));
  }

  return {
    /** Fails when a secret could not be removed: the next start would sign the old user in again. */
    async clearAll({ includeDeviceLocal = false } = {}): Promise<void> {
      logger.info('[StorageService] Clearing all data', { includeDeviceLocal });
      const kept = new Set([
        ...INSTALL_SCOPED_KEYS,
        ...(includeDeviceLocal ? [] : DEVICE_LOCAL_USER_KEYS),
      ]);
      const all = [...Object.values(STORAGE_KEYS), ...Object.values(recordKinds).map(recordKey)];
      const cleared = [...new Set(all)].filter((key) => !kept.has(key));
      const removals = await core.exclusively(() =>
        Promise.allSettled([...cleared.map((key) => core.values.remove(key)), removeDrafts()]),
      );
      const failed = removals.filter(({ status }) => status === 'rejected').length;
      if (failed > 0) logger.warn('[StorageService] Some keys failed to clear:', failed);
      if (!(await secure.clearAll()) && !(await secure.clearAll())) {
        throw new Error('The stored session could not be removed from this device');
      }
      logger.info('[StorageService] All data cleared', {
        cleared: cleared.length,
        preserved: kept.size,
      });
    },

    /** After the health consent was withdrawn. */
    clearHealthData(): Promise<void> {
      return clearWithdrawn('health_data', [
        STORAGE_KEYS.FITNESS_AGGREGATES,
        STORAGE_KEYS.HEALTH_SETTINGS,
        STORAGE_KEYS.DELETED_IMPORTS,
        STORAGE_KEYS.SHARED_READINESS,
        STORAGE_KEYS.PENDING_HEALTH_ITEMS,
        STORAGE_KEYS.PENDING_WORKOUTS,
        STORAGE_KEYS.IMPORTED_HEALTH_KINDS,
        STORAGE_KEYS.HEALTH_FILE,
        STORAGE_KEYS.HEALTH_FILE_GRANTS,
      ]);
    },

    /** After it was withdrawn on another device: the records go with the next synchronisation. */
    clearHealthFile(): Promise<void> {
      return core.texts.multiRemove([STORAGE_KEYS.HEALTH_FILE, STORAGE_KEYS.HEALTH_FILE_GRANTS]);
    },

    /** After the cycle consent was withdrawn. */
    clearCycleData(): Promise<void> {
      // A coach's copy may name an athlete's phase.
      return clearWithdrawn('cycle_data', [STORAGE_KEYS.SHARED_READINESS]);
    },
  };
}
