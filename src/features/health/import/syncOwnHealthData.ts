import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import { ownHealthAthleteId } from './ownAthlete';
import { type HealthSyncResult, runHealthSync } from './runHealthSync';

/** Null for somebody who is no athlete here. With force it waits for a smaller import that runs already. */
export async function syncOwnHealthData(force = false): Promise<HealthSyncResult | null> {
  // Before it is asked whose data are wanted: somebody else may sign in meanwhile.
  if (force) await importEnded();
  const { user } = useStore.getState();
  const athleteId = ownHealthAthleteId();
  if (!user || !athleteId) return null;
  return runHealthSync(athleteId, String(user.id), force, user.created_at);
}

function importEnded(): Promise<void> {
  return new Promise((resolve) => {
    if (!useStore.getState().isHealthSyncing) return resolve();
    const stop = useStore.subscribe(({ isHealthSyncing }) => {
      if (isHealthSyncing) return;
      stop();
      resolve();
    });
  });
}

/** Nobody waits for the first import after connecting. */
export function startOwnHealthImport(): void {
  syncOwnHealthData(true).catch((error) =>
    logger.error('[HealthSync] Immediate health sync failed:', error),
  );
}
