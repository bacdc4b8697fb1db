import type { PendingChange } from '@/data/storage/pendingChange';
import type { PullState } from '@/data/storage/settings';
import { storage, waitForWrites } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import type { SyncConflict } from '@/shared/syncConflict';
import { getPendingProfilePrefs } from '../profilePreferences';
import { requeuePlansForOrphanedCompletions } from './acknowledge';
import { buildBatchRequestId } from './buildBatchRequestId';
import { dropUnseen } from './dropUnseen';
import { mergeAnswer, type OpenConflicts } from './mergeAnswer';
import { syncPendingPhotosWithRetry } from './pendingPhotos';
import { type BatchRequest, nothing, type SyncResponse, sendBatch } from './sendBatch';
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
  const { cursor, begun }: PullState = options.fullPull ? { cursor: null } : stored;
  const pending = await readQueue();
  const profilePrefs = await readProfilePrefs(run);
  const batches = splitIntoBatches(
    pending,
    run.isOnWeakNetwork ? syncConfig.weakPayloadSize : undefined,
    run.batchSize,
  );

  let isOver = false;
  const ask = (request: Omit<BatchRequest, 'cursor' | 'syncStart'>) => {
    if (isOver || !run.isWanted()) return null;
    const sent = sendBatch(run, options, { ...request, cursor, syncStart });
    // It may fail before its turn has come.
    sent.catch(() => {});
    return sent;
  };

  const answers: (Promise<SyncResponse> | null)[] = [];
  /** Each batch leaves when the one before it is answered, and need not be answered with the same again. */
  const send = (index: number, receivedUntil: string | null, requestId?: string) => {
    const batch = batches[index];
    if (!batch || index in answers) return;
    const prefs = index === 0 ? profilePrefs : undefined;
    const sent = ask({ batch, requestId, prefs, receivedUntil });
    answers[index] = sent;
    const following = batches[index + 1];
    if (!sent || !following) return;
    // While this one is on its way.
    const nextId = buildBatchRequestId(following);
    const goOn = ({ synced_at, continues_after }: SyncResponse) => {
      if (!continues_after) send(index + 1, synced_at, nextId);
    };
    sent.then(goOn, () => {});
  };

  const conflicts: SyncConflict[] = [];
  let syncedAt = begun?.syncedAt ?? null;
  let open: OpenConflicts | undefined;
  let holdsCursor = false;
  let nextPart: Promise<SyncResponse> | null = null;
  try {
    // The rest of an answer that broke off in an earlier run comes once all edits are sent.
    for (const [index, batch] of [...batches, ...(begun ? [nothing] : [])].entries()) {
      const isRest = batch === nothing;
      const receivedUntil = isRest ? null : syncedAt;
      if (isRest) answers[index] = ask({ batch, continuesAfter: begun?.after, receivedUntil });
      // Unless it has left already.
      else send(index, receivedUntil);
      let next = answers[index];
      let sent = batch;
      while (next !== undefined) {
        if (!next) {
          logger.warn(
            run.isCancelled
              ? '[SyncService] Sync timed out, aborting remaining batches'
              : '[SyncService] Auth lost during sync, aborting remaining batches',
          );
          return { success: false, conflicts };
        }
        const answer: SyncResponse = await next;
        if (!run.isSignedIn()) return { success: false, conflicts };
        run.prolong();
        if (sent !== nothing) syncedAt = answer.synced_at;
        const { continues_after: continuesAfter } = answer;
        if (continuesAfter) {
          // Travels while this one is merged.
          nextPart = ask({ batch: nothing, continuesAfter, receivedUntil });
        }
        next = continuesAfter ? nextPart : undefined;
        const outcome = await mergeAnswer(run, answer, { batch: sent, syncStart }, open);
        open = outcome.open;
        conflicts.push(...outcome.conflicts);
        if (!outcome.isMerged) return { success: false, conflicts };
        holdsCursor ||= outcome.holdsCursor;
        const isOfCursor = receivedUntil === null && cursor === stored.cursor;
        if (continuesAfter && syncedAt && isOfCursor && !holdsCursor) {
          const reached = { cursor, begun: { after: continuesAfter, syncedAt } };
          if (await movePull(run, stored, reached)) stored = reached;
        }
        sent = nothing;
      }
    }
  } finally {
    isOver = true;
    // What a repeated attempt sends must not arrive before these.
    await Promise.allSettled([...answers, nextPart]);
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

async function readQueue(): Promise<PendingChange[]> {
  const queue = await storage.getPendingChanges();
  const localOnly = queue.filter(({ type }) => localOnlyTypes.includes(type));
  if (localOnly.length > 0) {
    logger.info('[SyncService] Removing local-only pending changes:', localOnly.length);
    await storage.removePendingChanges(localOnly);
  }
  return queue.filter(({ type }) => !localOnlyTypes.includes(type));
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
