import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import { ownHealthAthleteId } from './ownAthlete';
import { type HealthSyncResult, runHealthSync } from './runHealthSync';

/** Null for somebody who is no athlete here. */
export async function syncOwnHealthData(force = false): Promise<HealthSyncResult | null> {
  const { user } = useStore.getState();
  const athleteId = ownHealthAthleteId();
  if (!user || !athleteId) return null;
  return runHealthSync(athleteId, String(user.id), force, user.created_at);
}

/** Nobody waits for the first import after connecting. */
export function startOwnHealthImport(): void {
  syncOwnHealthData(true).catch((error) =>
    logger.error('[HealthSync] Immediate health sync failed:', error),
  );
}
