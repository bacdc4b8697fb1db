import { kindOfType } from '@/shared/recordKinds';
import { meaningOf, type SyncConflict } from '@/shared/syncConflict';
import type { ServerChanges } from './merge/serverMerge';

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
  for (const { type, id, reason, local = {}, server } of refused) {
    const list = kindOfType.get(type)?.list;
    const isPartOfGone = Object.values(local).some((value) => gone.has(value));
    const isTakenBack = meaningOf(reason).isTakenBack || isPartOfGone;
    if (!list || server || local.deleted || !isTakenBack) continue;
    gone.add(id);
    const sent = lists[list] ?? (changes as Record<string, unknown[] | undefined>)[list] ?? [];
    lists[list] = [...sent, { id, deleted_at: new Date().toISOString() }];
  }
  return { ...changes, ...lists };
}
