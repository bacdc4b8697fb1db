import { removeDraft } from '@/data/drafts';
import { rowsBy } from '@/data/rows';
import { deleteWithChildren } from '@/data/storage/cascadingDeletes';
import type { Draft } from '@/data/storage/draft';
import type { ChangeRef } from '@/data/storage/pendingChange';
import { takeOutRows } from '@/data/storage/recordChanges';
import { relinkLogs } from '@/data/storage/relinkLogs';
import { storage } from '@/data/storage/storage';
import { apiClient } from '@/server/apiClient';
import { sameSession } from '@/server/auth/sameSession';
import { type SavedOn, serverFirst } from '@/server/serverFirst';
import { keepFromEarlierRuns } from '@/server/sync/merge/mergeGuard';
import type { RecordType } from '@/shared/recordKinds';

/** With its activities and links. Fails, and deletes nothing, when the server refuses. */
export async function deleteEntry(id: string): Promise<SavedOn> {
  const writeRest = (draft: Draft) => relinkLogs(draft, id, null, true);
  const savedOn = await serverFirst({
    record: { type: 'diary_entry', id },
    write: async (draft) => {
      await deleteWithChildren(draft, 'diaryEntries', id);
      await writeRest(draft);
    },
    send: (_, options) => apiClient.deleteDiaryEntry(id, options),
    listed: () => ({}),
    writeRest,
  });
  await giveUpEdit(id);
  return savedOn;
}

/** Whoever deletes the entry doesn't miss what they had begun to change in it. */
const giveUpEdit = (id: string) => removeDraft({ form: 'edit', athleteId: id, date: '' });

/** There is no second attempt: the user is waiting, and can try again. */
const BULK_MS = 30_000;

/**
 * Only on the server, or not at all: the deletes of a whole diary would push older edits out of the
 * queue. Gives the number of entries that are gone; those that the user may not delete stay, and it
 * fails when these are all.
 */
export async function deleteEntries(ids: readonly string[]): Promise<number> {
  const isSignedIn = sameSession();
  const { data } = await apiClient.bulkDeleteDiaryEntries(ids, { onlyAttemptMs: BULK_MS });
  if (!data) throw new Error('The server did not say what it deleted');
  const deleted = data.deleted_ids ?? ids;
  if (deleted.length === 0) throw new Error('The server deleted none of them');
  const deletedAt = await storage.stampSyncStart();
  await storage.change(async (draft) => {
    if (!isSignedIn()) return;
    keepFromEarlierRuns(await forgetDeleted(draft, deleted), deletedAt);
    // A change for each could push older edits out of the queue.
    for (const id of deleted) await relinkLogs(draft, id, null, false);
  });
  await Promise.all(deleted.map(giveUpEdit));
  return data.deleted_count ?? deleted.length;
}

/**
 * With their queued changes. The server may yet hear of an entry that it never had. Gives what else
 * is gone.
 */
async function forgetDeleted(draft: Draft, ids: readonly string[]): Promise<ChangeRef[]> {
  const entries = await draft.rows('diaryEntries');
  const here = ids.flatMap((id) => rowsBy(entries, 'id', id));
  const gone = new Set(here.flatMap(({ id, revision }) => (revision === undefined ? [] : id)));
  for (const { id } of here) {
    if (!gone.has(id)) await deleteWithChildren(draft, 'diaryEntries', id);
  }
  const ofGone = (row: { diary_entry_id: string }) => gone.has(row.diary_entry_id);
  const isGone = ({ id }: { id: string }) => gone.has(id);
  const refs = [
    ...refsTo('diary_activity', await takeOutRows(draft, 'diaryActivities', ofGone)),
    ...refsTo(
      'diary_entry_shooting_session',
      await takeOutRows(draft, 'diaryEntryShootingSessions', ofGone),
    ),
    ...refsTo('diary_entry', await takeOutRows(draft, 'diaryEntries', isGone)),
  ];
  for (const ref of refs) draft.unqueue(ref);
  return refs;
}

const refsTo = (type: RecordType, rows: readonly { id: string }[]): ChangeRef[] =>
  rows.map(({ id }) => ({ type, id }));
