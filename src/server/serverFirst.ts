import { logger } from '@/app/shared/logger';
import { recordKinds } from '@/app/shared/recordKinds';
import type { Draft } from '@/data/storage/draft';
import type { ChangeRef, NewChange, PendingChange } from '@/data/storage/pendingChange';
import { RecordGone } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { isApiError } from './apiError';
import type { RequestOptions } from './apiRequests';
import { sameSession } from './auth/sameSession';
import { applyServerChanges } from './sync/merge/applyServerChanges';
import type { ServerChanges } from './sync/merge/serverMerge';

/** Nobody waits longer than this for a server that says nothing. */
const ONLY_ATTEMPT_MS = 5000;

/** What is saved on the device alone reaches the server with the next synchronisation. */
export type SavedOn = 'server' | 'device';

interface Save<Row> {
  /** With all that hangs on it. */
  record: ChangeRef;
  /** The whole edit as it is stored here, with its queued changes. May run twice. */
  write: (draft: Draft) => Promise<void>;
  /** Hands the server what `write` would queue. */
  send: (changes: readonly NewChange[], options: RequestOptions) => Promise<{ data: Row }>;
  /** The server's record, as a synchronisation brings it. */
  listed: (row: Row) => ServerChanges;
  /** What the server was not sent of the edit: it is stored and queued with the answer. */
  writeRest?: (draft: Draft) => Promise<void>;
}

/**
 * Saves on the server, and on the device when that fails. While an older edit of the record waits in
 * the queue the device comes first, since that one would follow and win. Fails, and stores nothing,
 * when the server refuses for good; with `RecordGone` when the record has been deleted there.
 */
export async function serverFirst<Row>(save: Save<Row>): Promise<SavedOn> {
  const { record, write, send, listed, writeRest } = save;
  if (!useStore.getState().isOnline || (await isWaiting(record))) {
    await storage.change(write);
    return 'device';
  }
  const isSignedIn = sameSession();
  const saveHere = (draft: Draft) => {
    if (!isSignedIn()) throw new Error('The user has signed out');
    return write(draft);
  };
  const takeOver = async (row: Row, alongside?: (draft: Draft) => Promise<void>) => {
    // Since the beginning of time: whatever waits in the queue stays.
    await applyServerChanges(listed(row), { syncStart: '', isWanted: isSignedIn, alongside });
  };
  try {
    const { data } = await send(await storage.rehearse(write), { onlyAttemptMs: ONLY_ATTEMPT_MS });
    await takeOver(data, writeRest);
    return 'server';
  } catch (error) {
    if (!isApiError(error)) throw error;
    const { status, error_code, data } = error;
    if (status === 403 || status === 422) throw error;
    if (error_code === 'RECORD_GONE') {
      await forget(record);
      throw new RecordGone();
    }
    logger.warn('[ServerFirst] Saving on the device instead:', record.type, error);
    if (data) await takeOver(data as Row, saveHere);
    else await storage.change(saveHere);
    return 'device';
  }
}

async function isWaiting({ type, id }: ChangeRef): Promise<boolean> {
  const links = new Map<string, string[]>(
    Object.values(recordKinds).map((kind) => [
      kind.type,
      kind.parents.flatMap((parent) => (parent.type === type ? parent.field : [])),
    ]),
  );
  const isOfRecord = (change: PendingChange) =>
    (change.type === type && change.id === id) ||
    links.get(change.type)?.some((field) => change.data[field] === id);
  return (await storage.getPendingChanges()).some(isOfRecord);
}

/** As when a synchronisation tells of the delete. */
async function forget({ type, id }: ChangeRef): Promise<void> {
  const { list } = Object.values(recordKinds).find((kind) => kind.type === type)!;
  const deleted_at = new Date().toISOString();
  await applyServerChanges({ [list]: [{ id, deleted_at }] }, { syncStart: '' });
}
