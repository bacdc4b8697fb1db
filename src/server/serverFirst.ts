import type { Draft } from '@/data/storage/draft';
import {
  type ChangeRef,
  changeKey,
  type NewChange,
  type PendingChange,
} from '@/data/storage/pendingChange';
import { RecordGone } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import { kindOfType } from '@/shared/recordKinds';
import { isApiError } from './apiError';
import type { RequestOptions } from './apiRequests';
import { sameSession } from './auth/sameSession';
import { isServerSilent } from './sendWithRetries';
import { findLoss } from './sync/lostByServer';
import { applyServerChanges } from './sync/merge/applyServerChanges';
import { keepFromEarlierRuns } from './sync/merge/mergeGuard';
import type { ServerChanges } from './sync/merge/serverMerge';

/** Nobody waits longer than this for a server that says nothing. */
const ONLY_ATTEMPT_MS = 5000;

/** What is saved on the device alone reaches the server with the next synchronisation. */
export type SavedOn = 'server' | 'device';

interface Save<Row> {
  /** With all that hangs on it. */
  record: ChangeRef;
  /** Whatever else the edit changes: while one of these waits, the device comes first, too. */
  others?: readonly ChangeRef[];
  /** The whole edit as it is stored here, with its queued changes. May run twice. */
  write: (draft: Draft) => Promise<void>;
  /** Hands the server what `write` would queue. It answers null when the record went out of sight. */
  send: (changes: readonly NewChange[], options: RequestOptions) => Promise<{ data: Row | null }>;
  /** The server's record, as a synchronisation brings it. */
  listed: (row: Row) => ServerChanges;
  /** What the server was not sent of the edit: it is stored and queued with the answer. */
  writeRest?: (draft: Draft) => Promise<void>;
  /** Statuses by which the server refuses for good, besides 403 and 422. */
  refusals?: readonly number[];
}

/**
 * Saves on the server, and on the device when that fails. The device comes first while an older edit of the
 * record waits in the queue, since that one would follow and win, and after a request without an answer until
 * there is one again: the queue asks for it. Fails, and stores nothing,
 * when the server refuses for good; with `RecordGone` when the record has been deleted there.
 */
export async function serverFirst<Row>(save: Save<Row>): Promise<SavedOn> {
  // The next save of the record builds on this one.
  const key = changeKey(save.record);
  const turn = Promise.resolve(running.get(key)).then(() => saveInTurn(save));
  const end = turn.then(noop, noop);
  running.set(key, end);
  try {
    return await turn;
  } finally {
    if (running.get(key) === end) running.delete(key);
  }
}

const running = new Map<string, Promise<void>>();
const noop = () => {};

async function saveInTurn<Row>(save: Save<Row>): Promise<SavedOn> {
  const { record, others = [], write, send, listed, writeRest, refusals = [] } = save;
  const isAnyWaiting = () => isWaiting([record, ...others]);
  if (!useStore.getState().isOnline || isServerSilent() || (await isAnyWaiting())) {
    await storage.change(write);
    return 'device';
  }
  const isSignedIn = sameSession();
  const saveHere = (draft: Draft) => {
    if (!isSignedIn()) throw new Error('The user has signed out');
    return write(draft);
  };
  /** Stores the server's record, and does the rest in the same step. */
  const takeOver = (changes: ServerChanges, alongside: (draft: Draft) => Promise<void>) => {
    // Since the beginning of time: whatever waits in the queue stays.
    const options = { syncStart: '', keepsNewer: true, isWanted: isSignedIn, alongside };
    return applyServerChanges(changes, options);
  };
  // A full device fails here: the server would have what its user takes for unsaved, and writes once more.
  const changes = await storage.rehearse(write);
  try {
    const { data } = await send(changes, { onlyAttemptMs: ONLY_ATTEMPT_MS });
    keepFromEarlierRuns([record, ...changes], await storage.stampSyncStart());
    const present = data ? listed(data) : without(record);
    await takeOver(withDeletes(present, changes), async (draft) => {
      // What was edited here meanwhile goes to the server as a whole, and needs this edit, too.
      if (await isAnyWaiting()) await write(draft);
      else await writeRest?.(draft);
    });
    return 'server';
  } catch (error) {
    if (!isApiError(error)) throw error;
    const { status, error_code, data } = error;
    if (status === 403 || status === 422) throw error;
    if (error_code === 'RECORD_GONE') {
      // The server may have lost it. Without an answer to that, the next synchronisation finds out.
      if ((await storage.isServerRecovering()) || (await findLoss().then(Boolean, () => true))) {
        await storage.change(saveHere);
        return 'device';
      }
      await takeOver(without(record), async () => {});
      throw new RecordGone();
    }
    if (status && refusals.includes(status)) throw error;
    logger.warn('[ServerFirst] Saving on the device instead:', record.type, error);
    if (data) await takeOver(listed(data as Row), saveHere);
    else await storage.change(saveHere);
    return 'device';
  }
}

/** One of the records, or something that hangs on it. */
async function isWaiting(refs: readonly ChangeRef[]): Promise<boolean> {
  const keys = new Set(refs.map(changeKey));
  const isOfRecord = (change: PendingChange) =>
    keys.has(changeKey(change)) ||
    kindOfType
      .get(change.type)
      ?.parents.some(({ type, field }) =>
        keys.has(changeKey({ type, id: String(change.data[field]) })),
      );
  return (await storage.getPendingChanges()).some(isOfRecord);
}

/** The server says nothing more of what it was told to delete. */
function withDeletes(changes: ServerChanges, sent: readonly NewChange[]): ServerChanges {
  const lists: Record<string, unknown> = { ...changes };
  for (const { type, id, action } of sent) {
    if (action !== 'delete') continue;
    const list = listOf(type);
    lists[list] = [...((lists[list] as object[]) ?? []), tombstone(id)];
  }
  return lists;
}

/** As when a synchronisation tells of the delete. */
const without = ({ type, id }: ChangeRef): ServerChanges => ({ [listOf(type)]: [tombstone(id)] });

const tombstone = (id: string) => ({ id, deleted_at: new Date().toISOString() });

const listOf = (type: string) => kindOfType.get(type)!.list;
