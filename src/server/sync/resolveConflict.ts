import { findRecord } from '@/data/recordDay';
import { collectionOfType } from '@/data/storage/collections';
import { relinkLogs } from '@/data/storage/relinkLogs';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import type { SyncConflict } from '@/shared/syncConflict';
import { apiClient } from '../apiClient';
import { isApiError } from '../apiError';
import type { ConflictStrategy } from '../conflictRules';
import { markResolvedItemAsSynced } from './acknowledge';
import { settleDeleted } from './deletedElsewhere';
import { deleteLocalRecord } from './deleteLocalRecord';
import { withBothTexts } from './keepBoth';
import { applyServerChanges } from './merge/applyServerChanges';
import { keepQueuedFields } from './queuedFields';
import { type BatchKey, batchKeys, PENDING_TYPE_FOR_BATCH_KEY } from './splitIntoBatches';
import { syncConfig } from './syncConfig';
import { SyncRun } from './syncRun';
import type { WireRecord } from './wireForms';

interface ResolveResult {
  success: boolean;
  error?: 'RATE_LIMITED';
}

const MAX_RETRY_DELAY_MS = 30_000;

/** Tells the server what was decided, and then brings the record here in line with it. */
export async function resolveConflict(
  conflict: SyncConflict,
  strategy: ConflictStrategy,
): Promise<ResolveResult> {
  if (conflict.fields && strategy === 'keep_both') {
    return resolveConflict(await withBothTexts(conflict), 'keep_local');
  }
  const { type, id, local } = conflict;
  if (conflict.reason === 'deleted') {
    await settleDeleted(conflict, strategy === 'keep_local' || strategy === 'keep_both');
    await storage.recordConflictResolved();
    return { success: true };
  }
  const run = new SyncRun();
  const request = { request_id: generateId(), type, id, resolution: strategy, local_data: local };
  for (let attempt = 0; ; attempt += 1) {
    try {
      await apiClient.post('/sync/resolve-conflict', request, {
        isCancelled: () => !run.isSignedIn(),
      });
      if (!run.isSignedIn()) return { success: false };
      await applyDecision(conflict, strategy);
      await storage.recordConflictResolved();
      return { success: true };
    } catch (error) {
      logger.error('[SyncService] Error resolving conflict:', error);
      const status = isApiError(error) ? error.status : undefined;
      if (status !== undefined && status >= 400 && status < 500) {
        return run.isSignedIn() ? handleRefusal(conflict, strategy, status) : { success: false };
      }
      if (attempt === syncConfig.maxResolveRetries || !run.isSignedIn()) return { success: false };
      const delay = Math.min(syncConfig.baseRetryDelayMs * 2 ** attempt, MAX_RETRY_DELAY_MS);
      logger.warn(
        `[SyncService] Retrying conflict resolution in ${delay}ms (attempt ${attempt + 2})`,
      );
      await new Promise((resolve) => setTimeout(resolve, delay));
    }
  }
}

async function applyDecision(conflict: SyncConflict, strategy: ConflictStrategy): Promise<void> {
  if (strategy === 'discard') await discardLocalChangesForConflict(conflict);
  else if (strategy === 'keep_server') await adoptServerVersionForConflict(conflict);
  else {
    await markResolvedItemAsSynced(conflict);
    const { type, id, local } = conflict;
    // Planned sessions kept the entry while it was in question.
    if (type === 'diary_entry' && local?.deleted) {
      await storage.change((draft) => relinkLogs(draft, id, null, true));
    }
  }
}

async function handleRefusal(
  conflict: SyncConflict,
  strategy: ConflictStrategy,
  status: number,
): Promise<ResolveResult> {
  const { type, id } = conflict;
  if (status === 429) {
    logger.warn('[SyncService] Rate limited, not retrying');
    return { success: false, error: 'RATE_LIMITED' };
  }
  logger.warn('[SyncService] Client error, not retrying:', status);
  if (status !== 403) return { success: false };
  const keepsLocal = strategy === 'keep_local' || strategy === 'keep_both';
  if (type === 'shooting_session' && keepsLocal) {
    logger.warn(
      '[SyncService] Resolve refused (403) for a keep-local resolution — keeping the local change, not discarding:',
      type,
      id,
    );
    return { success: false };
  }
  if (type === 'training_plan' || !batchKeyOf(type)) {
    logger.warn(
      '[SyncService] Resolve unsupported for type (keeping local change, not discarding):',
      type,
    );
    return { success: false };
  }
  await adoptServerVersionForConflict(conflict);
  return { success: true };
}

/** Without a server's version the local record stays, and counts as synchronised. */
export async function adoptServerVersionForConflict(conflict: SyncConflict): Promise<void> {
  if (conflict.server) return discardLocalChangesForConflict(conflict);
  try {
    await storage.removePendingChanges([conflict]);
  } catch (error) {
    logger.warn('[SyncService] Failed to drop the queued change:', error);
  }
  await markResolvedItemAsSynced(conflict);
}

/** Never fails: the server has the decision, and the next pull brings what is missing here. */
export async function discardLocalChangesForConflict(conflict: SyncConflict): Promise<void> {
  const { type, id, server } = conflict;
  try {
    const isPartial = conflict.fields && server;
    if (!isPartial) await storage.removePendingChanges([{ type, id }]);
    const key = batchKeyOf(type);
    if (!key) {
      logger.warn('[SyncService] Unknown conflict type for discard:', type);
      return;
    }
    if (!server) return await deleteLocalRecord(type, id);
    if (conflict.fields) return await adoptFields(key, conflict, conflict.fields);
    await markResolvedItemAsSynced(conflict);
    const changes = hasLeft(conflict) ? {} : { [key]: [await withShots(type, id, server)] };
    // Since the beginning of time: whatever waits in the queue stays, also when its event goes.
    await applyServerChanges(changes, { syncStart: '', acknowledged: [conflict] });
  } catch (error) {
    logger.error('[SyncService] Failed to discard local changes:', error);
  }
}

/** The others have been taken over, and may have been edited since. */
async function adoptFields(
  key: BatchKey,
  conflict: SyncConflict,
  fields: readonly string[],
): Promise<void> {
  const isAdopted = (field: string) => fields.includes(field);
  const server = conflict.server!;
  // What the server never had goes here, too.
  const adopted = ['id', 'revision', 'synced_at', ...fields].map((field) => [
    field,
    server[field] ?? null,
  ]);
  const row = await withShots(conflict.type, conflict.id, Object.fromEntries(adopted));
  await applyServerChanges(hasLeft(conflict) ? {} : { [key]: [row] }, {
    alongside: (draft) => keepQueuedFields(draft, conflict, (field) => !isAdopted(field)),
  });
}

/** The user has lost sight of it since, or it was deleted elsewhere: nothing of it may come back. */
const hasLeft = ({ type, id, local }: SyncConflict) =>
  collectionOfType.has(type) && !local?.deleted && !findRecord(useStore.getState(), type, id);

const batchKeyOf = (type: string) =>
  batchKeys.find((key) => PENDING_TYPE_FOR_BATCH_KEY[key] === type);

/** A merge takes a session without shots for one that has none. */
async function withShots(type: string, id: string, server: WireRecord): Promise<WireRecord> {
  if (type !== 'shooting_session' || Array.isArray(server.shots)) return server;
  return { ...server, shots: await storage.getShotsForSession(id) };
}
