import { type PendingChange, TOO_LARGE } from '@/data/storage/pendingChange';
import type { PullState } from '@/data/storage/settings';
import { storage, waitForWrites } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import type { SyncConflict } from '@/shared/syncConflict';
import { getPendingProfilePrefs } from '../profilePreferences';
import { requeuePlansForOrphanedCompletions } from './acknowledge';
import { answersTo } from './answers';
import { dropUnseen } from './dropUnseen';
import { mergeAnswer, type OpenConflicts } from './mergeAnswer';
import { syncPendingPhotosWithRetry } from './pendingPhotos';
import { nothing } from './sendBatch';
import { sendLostCalls } from './sendLostCalls';
import { type SyncBatch, splitIntoBatches } from './splitIntoBatches';
import { syncConfig } from './syncConfig';
import type { SyncRun } from './syncRun';
import type { SyncOptions, SyncResult } from './syncTypes';
import { updateHealthSyncStatus } from './updateHealthSyncStatus';

/** Known to this device alone. */
const localOnlyTypes = ['event_share', 'team_share', 'equipment_share'];

/** One attempt: sends the queue in batches and merges what each answer brings. */
export async function performSync(run: SyncRun, options: SyncOptions): Promise<SyncResult> {
  await waitForWrites();
  await reconcileQueue();
  const startedAt = Date.now();
  const syncStart = await storage.stampSyncStart();
  let stored = await storage.getPullState();
  const pull: PullState = options.fullPull ? { cursor: null } : stored;
  const { cursor } = pull;
  const pending = await readQueue(run);
  const prefs = await readProfilePrefs(run);
  const batches = splitIntoBatches(
    pending,
    run.isOnWeakNetwork ? syncConfig.weakPayloadSize : undefined,
    run.batchSize,
  );

  const conflicts: SyncConflict[] = [];
  const failed: SyncResult = { success: false, conflicts };
  let syncedAt = pull.begun?.syncedAt ?? null;
  let open: OpenConflicts | undefined;
  let holdsCursor = false;
  for await (const answer of answersTo(run, options, { batches, prefs, pull, syncStart })) {
    if (!answer) {
      const why = run.isCancelled ? 'Sync timed out' : 'Auth lost during sync';
      logger.warn(`[SyncService] ${why}, aborting remaining batches`);
      return failed;
    }
    if (!run.isSignedIn()) return failed;
    run.prolong();
    const { response, batch, receivedUntil } = answer;
    if (batch !== nothing) syncedAt = response.synced_at;
    const outcome = await mergeAnswer(run, response, { batch, syncStart }, open);
    open = outcome.open;
    conflicts.push(...outcome.conflicts);
    if (!outcome.isMerged) return failed;
    holdsCursor ||= outcome.holdsCursor;
    const { continues_after: after } = response;
    const isOfCursor = receivedUntil === null && cursor === stored.cursor;
    if (after && syncedAt && isOfCursor && !holdsCursor) {
      const reached = { cursor, begun: { after, syncedAt } };
      if (await movePull(run, stored, reached)) stored = reached;
    }
  }

  if (holdsCursor) {
    logger.info(
      '[SyncService] Sync cursor held for the whole push (unresolved conflict, server copy withheld)',
      cursor,
      batches.length,
    );
  } else if (syncedAt && (await movePull(run, stored, { cursor: syncedAt }))) {
    // The cursor is the time of the server's latest change, which may be days old.
    useStore.getState().setLastSyncAt(new Date().toISOString());
  }
  await finish(run, batches, conflicts, startedAt);
  if (syncedAt) await dropUnseen(run, options, { cursor, receivedUntil: syncedAt, syncStart });
  return { success: true, conflicts };
}

async function reconcileQueue(): Promise<void> {
  try {
    const count = await storage.reconcilePendingChanges();
    if (count > 0) {
      logger.warn(`[SyncService] Reconciled ${count} orphaned change(s) before sync`);
    }
  } catch (error) {
    logger.error('[SyncService] Pending-change reconciliation failed (continuing):', error);
  }
}

async function readQueue(run: SyncRun): Promise<PendingChange[]> {
  const queue = await storage.getPendingChanges();
  const localOnly = queue.filter(({ type }) => localOnlyTypes.includes(type));
  if (localOnly.length > 0) {
    logger.info('[SyncService] Removing local-only pending changes:', localOnly.length);
    await storage.removePendingChanges(localOnly);
  }
  return queue.filter(
    ({ type, keptFor }) =>
      !localOnlyTypes.includes(type) && !(run.leavesLargeOut && keptFor === TOO_LARGE),
  );
}

async function readProfilePrefs({ userId }: SyncRun) {
  try {
    return userId ? await getPendingProfilePrefs(userId) : undefined;
  } catch (error) {
    logger.warn('[SyncService] Failed to read pending profile prefs (skipping):', error);
    return undefined;
  }
}

/**
 * Not over one that was dropped meanwhile: the device has lost something and must ask for all. Nor
 * after a sign-out, which clears the device in the line of changes: the next user has seen nothing.
 */
function movePull(run: SyncRun, from: PullState, to: PullState): Promise<boolean> {
  return storage.change(async () => {
    const { cursor, begun } = await storage.getPullState();
    const isSame = cursor === from.cursor && begun?.after === from.begun?.after;
    if (!run.isSignedIn() || !isSame) return false;
    await storage.setPullState(to);
    return true;
  });
}

async function finish(
  run: SyncRun,
  batches: readonly SyncBatch[],
  conflicts: readonly SyncConflict[],
  startedAt: number,
): Promise<void> {
  const durationMs = Date.now() - startedAt;
  const count = (key: keyof SyncBatch) =>
    batches.reduce((sum, batch) => sum + batch[key].length, 0);
  await storage.recordSyncAttempt({
    success: true,
    durationMs,
    conflictCount: conflicts.length,
    entitiesSynced: {
      athletes: count('athletes'),
      shootingSessions: count('shooting_sessions'),
      events: count('events'),
      equipment: count('equipment'),
      teams: count('teams'),
    },
  });
  logger.info('[SyncService] Sync complete', { durationMs });
  updateHealthSyncStatus(batches, conflicts);
  await requeuePlansForOrphanedCompletions(conflicts);
  await sendLostCalls(run).catch((error) =>
    logger.warn('[SyncService] Lost calls wait for the next run:', error),
  );
  syncPendingPhotosWithRetry(run).catch((error) =>
    logger.warn('[SyncService] Photo sync error:', error),
  );
}
