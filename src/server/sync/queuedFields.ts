import type { Draft } from '@/data/storage/draft';
import { type ChangeRef, changeKey, type FormerValues } from '@/data/storage/pendingChange';
import { storage } from '@/data/storage/storage';
import type { SyncConflict } from '@/shared/syncConflict';

/**
 * Within a change of the storage: of a queued edit only these fields still wait for the server. Without any
 * it leaves the queue. Edits queued since `syncStart` stay as they are: the server has not seen them.
 */
export async function keepQueuedFields(
  draft: Draft,
  ref: ChangeRef & Pick<SyncConflict, 'local'>,
  isWaiting: (field: string) => boolean,
  syncStart?: string,
): Promise<void> {
  const queue = await storage.getPendingChanges();
  const queued = queue.find((each) => changeKey(each) === changeKey(ref));
  if (!queued || (syncStart && queued.timestamp >= syncStart)) return;
  const { isSentAgain, ...change } = queued;
  // What was new, or was sent again, named not all of them: the server has found the others.
  const isFound = isSentAgain || (syncStart && change.action === 'create');
  const found = isFound ? (ref.local?.former as FormerValues | undefined) : undefined;
  const former = found ? { ...found, ...queued.former } : queued.former;
  if (!former) return;
  const fields = Object.entries(former);
  const waiting = fields.filter(([field]) => isWaiting(field));
  if (!isFound && waiting.length === fields.length) return;
  draft.unqueue(change);
  if (waiting.length > 0) draft.queue({ ...change, former: Object.fromEntries(waiting) });
}
