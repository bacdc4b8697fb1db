import type { LostSince } from '@/data/storage/lostRecords';
import type { ChangeRef } from '@/data/storage/pendingChange';
import { storage } from '@/data/storage/storage';
import { logger } from '@/shared/logger';
import type { SyncConflict } from '@/shared/syncConflict';
import { apiClient } from '../apiClient';
import { isApiError } from '../apiError';
import {
  buildProfileChangesPayload,
  clearSentProfilePrefs,
  type PendingProfilePrefs,
} from '../profilePreferences';
import type { ServerProfile } from './adoptProfile';
import { buildBatchRequestId } from './buildBatchRequestId';
import { LostByServer } from './lostByServer';
import type { ServerChanges } from './merge/serverMerge';
import { quarantineRejectedChanges } from './quarantineRejectedChanges';
import { keepSentPreferences } from './sendLostCalls';
import { refsOf, type SyncBatch, splitIntoBatches } from './splitIntoBatches';
import type { SyncRun } from './syncRun';
import type { SyncOptions } from './syncTypes';

export interface SyncResponse {
  /** The server's time of this exchange. */
  synced_at: string;
  /** The server's latest start; older ones don't tell. */
  started_at?: string;
  conflicts: SyncConflict[];
  server_changes: ServerChanges;
  profile?: ServerProfile;
  /** The types that the user has consented to, on whichever device. */
  consents?: readonly string[];
  /** The answer was too long: the next part begins there. */
  continues_after?: string;
}

/** For requests that only ask, as for the next part of an answer. */
export const nothing = splitIntoBatches([])[0]!;

export interface BatchRequest {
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
  /** Keys of records about which the device wants to know whether its user still sees them. */
  held?: readonly string[];
}

/** The server has no room for this change, though it came alone. */
export class ChangeTooLarge extends Error {
  constructor(readonly change: ChangeRef) {
    super(`The server has no room for ${change.type} ${change.id}`);
  }
}

/** What the server refuses for good is set aside before this fails. */
export async function sendBatch(
  run: SyncRun,
  options: SyncOptions,
  { batch, requestId, prefs, cursor, receivedUntil, syncStart, continuesAfter, held }: BatchRequest,
): Promise<SyncResponse> {
  const profile = prefs && buildProfileChangesPayload(prefs);
  const request = {
    request_id: requestId ?? buildBatchRequestId(batch, profile && prefs),
    last_synced_at: cursor,
    answered_at: cursor,
    ...(await storage.getLastAnswer()),
    ...(receivedUntil && { received_until: receivedUntil }),
    understands: ['brief_rows', 'parts', ...(run.isOnWeakNetwork ? ['small_parts'] : [])],
    ...(continuesAfter && { continues_after: continuesAfter }),
    ...(held && { held }),
    changes: { ...batch, ...(profile && { profile }) },
  };
  const response = await post(run, options, request).catch(async (failure) => {
    const [change, ...others] = isApiError(failure) && failure.status === 413 ? refsOf(batch) : [];
    if (change && others.length === 0) throw new ChangeTooLarge(change);
    const sent = { batch, profile, userId: run.userId, syncStart };
    if (run.isSignedIn() && (await quarantineRejectedChanges(failure, sent)) > 0) {
      run.hasSetAside = true;
    }
    throw failure;
  });
  if (profile && run.isSignedIn()) await forgetSentPrefs(run, profile);
  return response;
}

async function post(run: SyncRun, options: SyncOptions, request: object): Promise<SyncResponse> {
  const response = await apiClient.post<SyncResponse & { lost_since?: LostSince }>(
    '/sync',
    request,
    { exportMode: options.exportMode, isCancelled: () => !run.isWanted() },
  );
  if (response.lost_since) throw new LostByServer(response.lost_since);
  const { conflicts, server_changes: changes } = response;
  if (!Array.isArray(conflicts) || !changes?.athletes || !changes.shooting_sessions) {
    throw new Error('The server sent an incomplete answer');
  }
  return response;
}

async function forgetSentPrefs(run: SyncRun, profile: Record<string, unknown>): Promise<void> {
  try {
    if (!run.userId) return;
    await clearSentProfilePrefs(run.userId, profile);
    await keepSentPreferences(profile);
  } catch (error) {
    logger.warn('[SyncService] Failed to clear acknowledged profile prefs:', error);
  }
}
