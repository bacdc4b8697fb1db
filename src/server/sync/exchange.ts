import { logger } from '@/app/shared/logger';
import type { SyncConflict } from '@/app/shared/syncConflict';
import type { ChangeRef, PendingChange } from '@/data/storage/pendingChange';
import type { PullState } from '@/data/storage/settings';
import { storage, waitForWrites } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '../apiClient';
import {
  buildProfileChangesPayload,
  clearSentProfilePrefs,
  getPendingProfilePrefs,
  type PendingProfilePrefs,
} from '../profilePreferences';
import { acknowledgeChanges, requeuePlansForOrphanedCompletions } from './acknowledge';
import { adoptProfile, type ServerProfile } from './adoptProfile';
import { buildBatchRequestId } from './buildBatchRequestId';
import { withParents } from './deletedElsewhere';
import { handleConsentConflicts } from './handleConsentConflicts';
import { applyServerChanges } from './merge/applyServerChanges';
import type { ServerChanges } from './merge/serverMerge';
import { syncPendingPhotosWithRetry } from './pendingPhotos';
import { quarantineRejectedChanges } from './quarantineRejectedChanges';
import { keepQueuedFields } from './queuedFields';
import {
  batchKeys,
  PENDING_TYPE_FOR_BATCH_KEY,
  type SyncBatch,
  splitIntoBatches,
} from './splitIntoBatches';
import { syncConfig } from './syncConfig';
import type { SyncRun } from './syncRun';
import type { SyncOptions, SyncResult } from './syncTypes';
import { takeBackRefused } from './takeBackRefused';
import { type TriagedConflicts, triageConflicts } from './triageConflicts';
import { updateHealthSyncStatus } from './updateHealthSyncStatus';

interface SyncResponse {
  /** The server's time of this exchange. */
  synced_at: string;
  conflicts: SyncConflict[];
  server_changes: ServerChanges;
  profile?: ServerProfile;
  /** The answer was too long: the next part begins there. */
  continues_after?: string;
}

/** With which the next part of an answer is asked for. */
const nothing = splitIntoBatches([])[0]!;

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
  return { success: true, conflicts };
}

interface BatchRequest {
  batch: SyncBatch;
  /** Worked out from the content unless it is known. */
  requestId?: string;
  /** The profile travels with the first batch. */
  prefs?: PendingProfilePrefs;
  cursor: string | null;
  /** What changed until then has come, or comes with the rest of an answer. Null asks for all since the cursor. */
  receivedUntil: string | null;
  syncStart: string;
  /** Asks for the next part of an answer. */
  continuesAfter?: string;
}

async function sendBatch(
  run: SyncRun,
  options: SyncOptions,
  { batch, requestId, prefs, cursor, receivedUntil, syncStart, continuesAfter }: BatchRequest,
): Promise<SyncResponse> {
  const profile = prefs && buildProfileChangesPayload(prefs);
  const request = {
    request_id: requestId ?? buildBatchRequestId(batch, profile && prefs),
    last_synced_at: cursor,
    ...(receivedUntil && { received_until: receivedUntil }),
    understands: ['brief_rows', 'parts', ...(run.isOnWeakNetwork ? ['small_parts'] : [])],
    ...(continuesAfter && { continues_after: continuesAfter }),
    changes: { ...batch, ...(profile && { profile }) },
  };
  const response = await post(run, options, request).catch(async (failure) => {
    const sent = { batch, profile, userId: run.userId, syncStart };
    if (run.isSignedIn() && (await quarantineRejectedChanges(failure, sent)) > 0) {
      run.hasSetAside = true;
    }
    throw failure;
  });
  if (profile && run.isSignedIn()) await forgetSentPrefs(run, profile);
  return response;
}

type OpenConflicts = Pick<TriagedConflicts, 'returned' | 'contested'>;

interface MergeOutcome {
  conflicts: SyncConflict[];
  /** What the user has to decide on: the next answers may name these records, too. */
  open: OpenConflicts;
  isMerged: boolean;
  /** Some record has not got what the server sent of it, and no later answer of the run tells it again. */
  holdsCursor: boolean;
}

async function mergeAnswer(
  run: SyncRun,
  response: SyncResponse,
  { batch, syncStart }: Pick<BatchRequest, 'batch' | 'syncStart'>,
  earlier: OpenConflicts = { returned: [], contested: [] },
): Promise<MergeOutcome> {
  if (response.profile) await adoptProfile(response.profile);
  const reported = withParents(response.conflicts, response.server_changes);
  const triaged = await triageConflicts(reported);
  if (run.isCancelled) {
    throw new Error('Sync aborted (timed out before applying server changes)');
  }

  const open = {
    returned: [...earlier.returned, ...triaged.returned],
    contested: [...earlier.contested, ...triaged.contested],
  };
  const accepted = refsOf(batch).filter(
    (ref) => !triaged.kept.some(({ type, id }) => type === ref.type && id === ref.id),
  );
  const acknowledgement = {
    refs: accepted,
    syncStart,
    syncedAt: response.synced_at,
    pushedPlans: batch.training_plans,
    refused: triaged.refused,
  };
  const isComplete = await applyServerChanges(
    takeBackRefused(response.server_changes, triaged.refused),
    {
      withheld: open.returned,
      contested: open.contested,
      syncStart,
      acknowledged: accepted,
      isWanted: run.isWanted,
      alongside: async (draft) => {
        await acknowledgeChanges(draft, acknowledgement);
        for (const conflict of triaged.contested) {
          const isContested = (field: string) => conflict.fields!.includes(field);
          await keepQueuedFields(draft, conflict, isContested, syncStart);
        }
      },
    },
  );
  if (accepted.length > 0 || batchKeys.some((key) => response.server_changes[key]?.length)) {
    useStore.getState().setChangedBySyncAt(response.synced_at);
  }
  const { reported: conflicts } = triaged;
  const holdsCursor = triaged.holdsCursor || !isComplete;
  if (!run.isWanted()) return { conflicts, open, isMerged: false, holdsCursor };

  if (triaged.consent.length > 0) handleConsentConflicts(triaged.consent);
  if (triaged.holdsCursor) {
    logger.warn(
      '[SyncService] Holding the sync cursor: a conflict is unresolved and its server version was withheld from the merge, so claiming to have it would let the next push overwrite it.',
      triaged.returned.map(({ type, id }) => ({ type, id })),
    );
  }
  return { conflicts, open, isMerged: true, holdsCursor };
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

async function post(run: SyncRun, options: SyncOptions, request: object): Promise<SyncResponse> {
  const response = await apiClient.post<SyncResponse>('/sync', request, {
    exportMode: options.exportMode,
    isCancelled: () => !run.isWanted(),
  });
  const { conflicts, server_changes: changes } = response;
  if (!Array.isArray(conflicts) || !changes?.athletes || !changes.shooting_sessions) {
    throw new Error('The server sent an incomplete answer');
  }
  return response;
}

async function forgetSentPrefs(run: SyncRun, profile: Record<string, unknown>): Promise<void> {
  try {
    if (run.userId) await clearSentProfilePrefs(run.userId, profile);
  } catch (error) {
    logger.warn('[SyncService] Failed to clear acknowledged profile prefs:', error);
  }
}

function refsOf(batch: SyncBatch): ChangeRef[] {
  return batchKeys.flatMap((key) =>
    batch[key].map((item) => ({
      type: PENDING_TYPE_FOR_BATCH_KEY[key],
      id: (item.id ?? item.athlete_id) as string,
    })),
  );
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
  syncPendingPhotosWithRetry(run).catch((error) =>
    logger.warn('[SyncService] Photo sync error:', error),
  );
}
