import { useStore } from '@/data/store/useStore';
import type { HealthSyncType } from '@/features/health/model/healthSyncStatus';
import { EntityType } from '@/shared/entityType';
import { logger } from '@/shared/logger';
import type { SyncConflict } from '@/shared/syncConflict';
import type { SyncBatch } from './splitIntoBatches';

const healthKinds: readonly (readonly [HealthSyncType, list: keyof SyncBatch, type: string])[] = [
  ['dailySleep', 'daily_sleeps', EntityType.DAILY_SLEEP],
  ['fitnessMetrics', 'fitness_metrics', EntityType.FITNESS_METRIC],
  ['femaleCycles', 'female_cycles', EntityType.FEMALE_CYCLE],
  ['femaleCycleBbt', 'female_cycle_bbt', EntityType.FEMALE_CYCLE_BBT],
];

/** How sending the health records went, for each kind that the run touched. */
export function updateHealthSyncStatus(
  batches: readonly SyncBatch[],
  conflicts: readonly SyncConflict[],
): void {
  const { recordHealthSyncError, recordHealthSyncSuccess } = useStore.getState();
  const summary: Record<string, { pushed: number; refused: number }> = {};
  for (const [kind, list, type] of healthKinds) {
    const pushed = batches.reduce((sum, batch) => sum + batch[list].length, 0);
    const refused = conflicts.filter((conflict) => conflict.type === type);
    for (const conflict of refused) warnOf(conflict);
    if (refused.length > 0) {
      recordHealthSyncError(kind, refused.map(({ reason }) => reason).join('; '));
    } else if (pushed > 0) recordHealthSyncSuccess(kind, pushed);
    else continue;
    summary[kind] = { pushed, refused: refused.length };
  }
  if (Object.keys(summary).length > 0) {
    logger.info('[SyncService] Health data sync summary:', summary);
  }
}

function warnOf({ type, id, reason, local }: SyncConflict): void {
  logger.warn('[SyncService] Health data conflict:', type, id, reason);
  if (type === 'female_cycle' && reason === 'invalid_gender') {
    logger.error(
      '[SyncService] The athlete’s gender must be female to track menstrual cycles:',
      local?.athlete_id,
    );
  }
}
