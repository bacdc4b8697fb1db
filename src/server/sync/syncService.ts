import { TOO_LARGE } from '@/data/storage/pendingChange';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import { Wait } from '@/shared/wait';
import { type ApiError, isApiError } from '../apiError';
import { whyFailed } from '../whyFailed';
import { checkConnection } from './checkConnection';
import { performSync } from './exchange';
import { fetchAthletes, fetchEquipment, fetchShootingSessions } from './fetchLists';
import { LostByServer, takeUpLoss } from './lostByServer';
import { resolveConflict } from './resolveConflict';
import { ChangeTooLarge } from './sendBatch';
import { syncConfig } from './syncConfig';
import { SyncMutex } from './syncMutex';
import { SyncRun } from './syncRun';
import type { SyncOptions, SyncResult } from './syncTypes';

const emptyFailure = (): SyncResult => ({ success: false, conflicts: [] });

/** Keeps this device and the server in step: the one way in for every synchronisation. */
export class SyncService {
  /** The server takes nothing, and only the user should ask it. */
  readonly refusal = new Wait();

  /** The network counts as weak: something did not get through in time. */
  private readonly weakNetwork = new Wait();
  /** Changes stay here that the server had no room for. */
  private readonly largeChanges = new Wait();
  private readonly mutex = new SyncMutex();
  private run?: SyncRun;
  /** Of a run that was given up the last request may still be on its way. */
  private underWay: Promise<unknown> = Promise.resolve();

  readonly checkConnection = checkConnection;
  readonly resolveConflict = resolveConflict;
  readonly fetchAthletes = fetchAthletes;
  readonly fetchShootingSessions = fetchShootingSessions;
  readonly fetchEquipment = fetchEquipment;

  /** Never fails. Whoever calls during a run gets a whole run of their own after it. */
  async sync(options: SyncOptions = {}): Promise<SyncResult> {
    while (!this.mutex.tryAcquire()) {
      logger.debug('[SyncService] Sync already in progress, waiting for it to complete');
      if ((await this.mutex.waitForRelease()) === 'timeout') {
        logger.warn('[SyncService] Timed out waiting for previous sync');
        return emptyFailure();
      }
      logger.debug('[SyncService] Previous sync completed, retrying to sync our changes');
    }
    try {
      return await this.runAlone(options);
    } finally {
      this.mutex.release();
    }
  }

  /** The run under way merges nothing more; the next one sends its changes again. */
  stop(): void {
    if (this.run) this.run.isCancelled = true;
  }

  private async runAlone(options: SyncOptions): Promise<SyncResult> {
    const run = new SyncRun();
    run.isOnWeakNetwork = !this.weakNetwork.isOver;
    const leavesLargeOut = !this.largeChanges.isOver;
    run.leavesLargeOut = leavesLargeOut;
    this.run = run;
    if (!run.userId) {
      logger.debug('[SyncService] User not authenticated, skipping sync');
      return emptyFailure();
    }
    if (!(await checkConnection())) {
      logger.info('[SyncService] Offline, skipping sync');
      return emptyFailure();
    }
    const { setIsSyncing } = useStore.getState();
    setIsSyncing(true);
    logger.info('[SyncService] Starting sync...');
    try {
      const earlier = this.underWay;
      // If it arrived after what this run sends, the older edit would win.
      const work = earlier.then(() => performSyncWithRetry(run, options));
      this.underWay = work.catch(() => {});
      return await withinTimeLimit(run, work);
    } catch (error) {
      logger.warn('[SyncService] Sync failed with error:', error);
      this.weakNetwork.begin(syncConfig.weakNetworkMs);
      reportFailure(run, error);
      return emptyFailure();
    } finally {
      this.refusal.begin(run.retryAfter * 1000);
      if (run.leavesLargeOut && !leavesLargeOut) this.largeChanges.begin(syncConfig.largeChangeMs);
      setIsSyncing(false);
    }
  }
}

export const syncService = new SyncService();

/** What is under way after the limit ends at its next step; nobody waits for it. */
async function withinTimeLimit(run: SyncRun, work: Promise<SyncResult>): Promise<SyncResult> {
  const { syncTimeoutMs } = syncConfig;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<never>((_, reject) => {
    run.prolong = () => {
      clearTimeout(timer);
      if (run.isCancelled) return;
      timer = setTimeout(() => {
        run.isCancelled = true;
        reject({ message: `Sync timed out after ${syncTimeoutMs}ms` } satisfies ApiError);
      }, syncTimeoutMs);
    };
    run.prolong();
  });
  try {
    return await Promise.race([work, limit]);
  } finally {
    clearTimeout(timer);
  }
}

/** Each attempt is a whole exchange: the queue may have changed meanwhile. */
async function performSyncWithRetry(run: SyncRun, options: SyncOptions): Promise<SyncResult> {
  const { maxSyncRetries, baseRetryDelayMs } = syncConfig;
  for (let attempt = 0; ; ) {
    if (!run.isWanted()) return emptyFailure();
    try {
      return await performSync(run, options);
    } catch (error) {
      if (!run.isWanted()) return emptyFailure();
      if (await takeUpAnswer(run, error)) continue;
      const status = isApiError(error) ? error.status : undefined;
      const isRetryable = status === undefined || status < 400 || status >= 500;
      const log = isRetryable && attempt < maxSyncRetries ? logger.debug : logger.warn;
      log('[SyncService] Sync attempt failed:', attempt + 1, error);
      if (!isRetryable) {
        logger.warn('[SyncService] Client error, not retrying:', status);
        if (!run.hasSetAside) reportFailure(run, error);
        return emptyFailure();
      }
      if (attempt === maxSyncRetries) {
        logger.error('[SyncService] Sync failed after max retries');
        reportFailure(run, error);
        return emptyFailure();
      }
      const delay = baseRetryDelayMs * (2 ** attempt + Math.random());
      logger.warn(
        `[SyncService] Sync failed, retrying in ${Math.round(delay)}ms (attempt ${attempt + 1}/${maxSyncRetries})`,
      );
      await new Promise((resolve) => setTimeout(resolve, delay));
      attempt += 1;
    }
  }
}

/** Whether the server has said what to send instead: that goes out at once, and is no further attempt. */
async function takeUpAnswer(run: SyncRun, error: unknown): Promise<boolean> {
  if (error instanceof LostByServer) {
    await takeUpLoss(error.since, run.userId);
    return true;
  }
  if (error instanceof ChangeTooLarge) {
    await storage.noteKept([{ ...error.change, reason: TOO_LARGE }]);
    run.leavesLargeOut = true;
    run.batchSize = syncConfig.maxBatchSize;
    return true;
  }
  const { status, retryAfter = 0 } = isApiError(error) ? error : {};
  run.retryAfter = retryAfter;
  const isTooLong = status === 413 && run.batchSize > 1;
  if (isTooLong) run.batchSize = Math.ceil(run.batchSize / 10);
  return isTooLong;
}

/** Silent once the user has signed out: the next one has nothing to do with it. */
function reportFailure(run: SyncRun, error: unknown): void {
  if (!run.isSignedIn()) return;
  const { status, error_code } = isApiError(error) ? error : {};
  if (error_code === 'ADDRESS_UNCONFIRMED') void holdUntilConfirmed();
  const reason = whyFailed(error, 'sync.unknownError');
  // For the user to read out to whoever helps.
  useStore.getState().setSyncError(true, status ? `${reason} (HTTP ${status})` : reason);
}

/** The server may have gone back to a copy from before: its user confirms the address once more, and goes on. */
async function holdUntilConfirmed(): Promise<void> {
  const user = { ...useStore.getState().user!, email_verified: false };
  useStore.getState().setUser(user);
  await storage.setUser(user);
}
