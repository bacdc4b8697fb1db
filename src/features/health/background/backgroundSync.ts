import { loadStoredData } from '@/data/loadStoredData';
import { useStore } from '@/data/store/useStore';
import { onForegroundChange } from '@/platform/appForeground';
import { backgroundTask } from '@/platform/backgroundTask';
import { keyValueStore } from '@/platform/keyValueStore';
import { authService } from '@/server/auth/authService';
import { logger } from '@/shared/logger';
import { ownHealthAthleteId } from '../import/ownAthlete';
import { runHealthSync } from '../import/runHealthSync';
import { resetSyncState } from '../import/syncEngine';
import { healthService } from '../store/healthService';
import { BACKGROUND_TASK } from './taskName';

// Of the device: they outlast sign-outs.
const LAST_SYNC_KEY = '@health_last_background_sync';
const ENABLED_KEY = '@health_background_sync_enabled';
const STATS_KEY = '@health_background_sync_stats';

export const MIN_GAP_MS = 7_200_000;
/** In minutes; less than the gap, since the system is often late. */
const MINIMUM_INTERVAL = 15;

export interface BackgroundSyncStats {
  totalSyncs: number;
  successfulSyncs: number;
  failedSyncs: number;
  lastSyncTime: string | null;
  lastSyncResult: 'success' | 'failed' | null;
  averageDurationMs: number;
  dataPointsSynced: number;
}

export interface BackgroundSyncOutcome {
  success: boolean;
  dataPointsSynced: number;
  durationMs: number;
  error?: string;
}

const noSyncs: BackgroundSyncStats = {
  totalSyncs: 0,
  successfulSyncs: 0,
  failedSyncs: 0,
  lastSyncTime: null,
  lastSyncResult: null,
  averageDurationMs: 0,
  dataPointsSynced: 0,
};

export async function shouldRunBackgroundSync(): Promise<boolean> {
  try {
    const last = await keyValueStore.getItem(LAST_SYNC_KEY);
    // The phone's clock may have been set back since.
    return !last || !(Math.abs(Date.now() - Date.parse(last)) < MIN_GAP_MS);
  } catch (error) {
    logger.error('[BackgroundSync] Error checking last sync time:', error);
    return true;
  }
}

/** Imports the user's own health data. Never fails. */
export async function executeBackgroundHealthSync(): Promise<BackgroundSyncOutcome> {
  const startedAt = Date.now();
  const outcomeOf = (dataPointsSynced: number, error?: string): BackgroundSyncOutcome => ({
    success: error === undefined,
    dataPointsSynced,
    durationMs: Date.now() - startedAt,
    ...(error !== undefined && { error }),
  });
  let leave = () => {};
  try {
    if (!(await shouldRunBackgroundSync())) return outcomeOf(0);
    if (!(await healthService.isAvailable())) return outcomeOf(0, 'Health service not available');
    if (!(await healthService.canReadInBackground())) {
      return outcomeOf(0, 'No permission to read in the background');
    }
    leave = await restoreSession();
    const { user } = useStore.getState();
    const athleteId = ownHealthAthleteId();
    if (!user || !athleteId) {
      logger.warn('[BackgroundSync] No user or athlete linked');
      return outcomeOf(0, 'No user or athlete linked');
    }
    // Everything is due, but no whole history: by force each run would read years.
    resetSyncState();
    const result = await runHealthSync(athleteId, String(user.id), false, user.created_at);
    await keyValueStore.setItem(LAST_SYNC_KEY, new Date().toISOString());
    const outcome = outcomeOf(result.sleepRecords + result.bbtRecords, result.error?.message);
    await countOutcome(outcome);
    return outcome;
  } catch (error) {
    logger.error('[BackgroundSync] Background sync failed:', error);
    const outcome = outcomeOf(0, error instanceof Error ? error.message : String(error));
    await countOutcome(outcome);
    return outcome;
  } finally {
    leave();
  }
}

/**
 * The system may have started the script for this alone. Afterwards the store is as it was: a user in it
 * stands for screens that are open. Gives the function that puts it back.
 */
async function restoreSession(): Promise<() => void> {
  if (useStore.getState().user || !(await authService.initialize())) return () => {};
  await loadStoredData();
  let isOpened = false;
  const stopListening = onForegroundChange((isInForeground) => {
    isOpened ||= isInForeground;
  });
  return () => {
    stopListening();
    if (!isOpened) useStore.getState().logout();
  };
}

export async function getBackgroundSyncStats(): Promise<BackgroundSyncStats | null> {
  try {
    const text = await keyValueStore.getItem(STATS_KEY);
    return text === null ? null : JSON.parse(text);
  } catch (error) {
    logger.error('[BackgroundSync] Error getting sync stats:', error);
    return null;
  }
}

async function countOutcome(outcome: BackgroundSyncOutcome): Promise<void> {
  const { success, dataPointsSynced, durationMs } = outcome;
  const before = (await getBackgroundSyncStats()) ?? noSyncs;
  const totalSyncs = before.totalSyncs + 1;
  const stats: BackgroundSyncStats = {
    totalSyncs,
    successfulSyncs: before.successfulSyncs + Number(success),
    failedSyncs: before.failedSyncs + Number(!success),
    lastSyncTime: new Date().toISOString(),
    lastSyncResult: success ? 'success' : 'failed',
    averageDurationMs: (before.averageDurationMs * before.totalSyncs + durationMs) / totalSyncs,
    dataPointsSynced: before.dataPointsSynced + dataPointsSynced,
  };
  try {
    await keyValueStore.setItem(STATS_KEY, JSON.stringify(stats));
  } catch (error) {
    logger.error('[BackgroundSync] Error updating sync stats:', error);
  }
}

export async function isBackgroundSyncEnabled(): Promise<boolean> {
  try {
    return (await keyValueStore.getItem(ENABLED_KEY)) === 'true';
  } catch (error) {
    logger.error('[BackgroundSync] Error checking if enabled:', error);
    return false;
  }
}

/** Fails only when it can't be noted. */
export async function setBackgroundSyncEnabled(isEnabled: boolean): Promise<void> {
  await keyValueStore.setItem(ENABLED_KEY, String(isEnabled));
  try {
    if (isEnabled) await backgroundTask.start(BACKGROUND_TASK, MINIMUM_INTERVAL);
    else await backgroundTask.stop(BACKGROUND_TASK);
  } catch (error) {
    logger.error('[BackgroundSync] The system takes no background task:', error);
  }
}

/** What the system starts. */
export async function runBackgroundTask(): Promise<boolean> {
  return !(await isBackgroundSyncEnabled()) || (await executeBackgroundHealthSync()).success;
}
