import { STORAGE_KEYS } from './keys';
import type { StorageCore } from './storageCore';

interface EntityCounts {
  athletes: number;
  shootingSessions: number;
  events: number;
  equipment: number;
  teams: number;
}

export interface SyncMetrics {
  totalSyncs: number;
  successfulSyncs: number;
  failedSyncs: number;
  lastSuccessfulSync: string | null;
  lastFailedSync: string | null;
  totalConflicts: number;
  resolvedConflicts: number;
  averageSyncDurationMs: number;
  entitiesSynced: EntityCounts;
}

interface SyncAttempt {
  success: boolean;
  durationMs: number;
  conflictCount: number;
  entitiesSynced: Partial<EntityCounts>;
}

const zeroSyncMetrics: SyncMetrics = {
  totalSyncs: 0,
  successfulSyncs: 0,
  failedSyncs: 0,
  lastSuccessfulSync: null,
  lastFailedSync: null,
  totalConflicts: 0,
  resolvedConflicts: 0,
  averageSyncDurationMs: 0,
  entitiesSynced: { athletes: 0, shootingSessions: 0, events: 0, equipment: 0, teams: 0 },
};

function withAttempt(
  metrics: SyncMetrics,
  { success, durationMs, conflictCount, entitiesSynced }: SyncAttempt,
  now = new Date(),
): SyncMetrics {
  const totalSyncs = metrics.totalSyncs + 1;
  const sumBefore = metrics.averageSyncDurationMs * metrics.totalSyncs;
  const counts = { ...metrics.entitiesSynced };
  for (const name of Object.keys(counts) as (keyof EntityCounts)[]) {
    counts[name] += entitiesSynced[name] ?? 0;
  }
  return {
    ...metrics,
    totalSyncs,
    ...(success
      ? { successfulSyncs: metrics.successfulSyncs + 1, lastSuccessfulSync: now.toISOString() }
      : { failedSyncs: metrics.failedSyncs + 1, lastFailedSync: now.toISOString() }),
    totalConflicts: metrics.totalConflicts + conflictCount,
    averageSyncDurationMs: (sumBefore + durationMs) / totalSyncs,
    entitiesSynced: counts,
  };
}

export function storedSyncMetrics(core: StorageCore) {
  function editSyncMetrics(edit: (metrics: SyncMetrics) => SyncMetrics): Promise<void> {
    return core.change(async (draft) => {
      draft.set(
        STORAGE_KEYS.SYNC_METRICS,
        edit(await draft.get(STORAGE_KEYS.SYNC_METRICS, zeroSyncMetrics)),
      );
    });
  }

  return {
    getSyncMetrics(): Promise<SyncMetrics> {
      return core.value(STORAGE_KEYS.SYNC_METRICS, zeroSyncMetrics);
    },

    recordSyncAttempt(attempt: SyncAttempt): Promise<void> {
      return editSyncMetrics((metrics) => withAttempt(metrics, attempt));
    },

    recordConflictResolved(): Promise<void> {
      return editSyncMetrics((metrics) => ({
        ...metrics,
        resolvedConflicts: metrics.resolvedConflicts + 1,
      }));
    },

    updateSyncMetrics(patch: Partial<SyncMetrics>): Promise<void> {
      return editSyncMetrics((metrics) => ({ ...metrics, ...patch }));
    },

    resetSyncMetrics(): Promise<void> {
      return editSyncMetrics(() => zeroSyncMetrics);
    },
  };
}
