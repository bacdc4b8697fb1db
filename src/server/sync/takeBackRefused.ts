import { kindOfType } from '@/shared/recordKinds';
import type { SyncConflict } from '@/shared/syncConflict';
import type { ServerChanges } from './merge/serverMerge';

const isForGood = ({ reason }: SyncConflict) =>
  reason.startsWith('unauthorized') || ['event_readonly', 'invalid_gender'].includes(reason);

/**
 * New records that the server refused, most often for want of a right, as deleted ones: nobody else would ever see
 * them, and here they would look as if they did. What was written in them is among the refused changes.
 */
export function takeBackRefused(
  changes: ServerChanges,
  refused: readonly SyncConflict[],
): ServerChanges {
  const gone = new Set<unknown>();
  const lists: Record<string, unknown[]> = {};
  for (const conflict of refused) {
    const { type, id, local = {}, server } = conflict;
    const list = kindOfType.get(type)?.list;
    const isPartOfGone = Object.values(local).some((value) => gone.has(value));
    if (!list || server || local.deleted || !(isForGood(conflict) || isPartOfGone)) continue;
    gone.add(id);
    const sent = lists[list] ?? (changes as Record<string, unknown[] | undefined>)[list] ?? [];
    lists[list] = [...sent, { id, deleted_at: new Date().toISOString() }];
  }
  return { ...changes, ...lists };
}
