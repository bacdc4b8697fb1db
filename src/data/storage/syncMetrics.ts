export interface EntityCounts {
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

export interface SyncAttempt {
  success: boolean;
  durationMs: number;
  conflictCount: number;
  entitiesSynced: Partial<EntityCounts>;
}

export const zeroSyncMetrics: SyncMetrics = {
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

export function withAttempt(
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
