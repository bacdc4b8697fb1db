import type { Draft } from '@/data/storage/draft';
import { type ChangeRef, changeKey } from '@/data/storage/pendingChange';
import { storage } from '@/data/storage/storage';

/**
 * Within a change of the storage: of a queued edit only these fields still wait for the server. Without any
 * it leaves the queue. Edits queued since `syncStart` stay as they are: the server has not seen them.
 */
export async function keepQueuedFields(
  draft: Draft,
  ref: ChangeRef,
  isWaiting: (field: string) => boolean,
  syncStart?: string,
): Promise<void> {
  const queue = await storage.getPendingChanges();
  const change = queue.find((each) => changeKey(each) === changeKey(ref));
  if (!change?.former || (syncStart && change.timestamp >= syncStart)) return;
  const fields = Object.entries(change.former);
  const waiting = fields.filter(([field]) => isWaiting(field));
  if (waiting.length === fields.length) return;
  draft.unqueue(change);
  if (waiting.length > 0) draft.queue({ ...change, former: Object.fromEntries(waiting) });
}
