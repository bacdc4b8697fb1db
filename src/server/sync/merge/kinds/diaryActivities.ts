import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import { isTombstone, type WireRecord, withActivityType } from '../../wireForms';
import { mergeRows } from '../mergeRows';
import type { ServerMerge } from '../serverMerge';

/** An import that another device has made as well is the same activity under another id. */
export async function mergeActivities(merging: ServerMerge): Promise<Set<string>> {
  const received = merging.received('diary_activities', 'diary_activity');
  if (received.length === 0) return new Set();
  // The deletes come first: an activity may take the place of one that is gone.
  const deleted = received.filter(isTombstone);
  const others = received.filter((row) => !isTombstone(row));
  const gone = new Set(deleted.map(({ id }) => id));
  const entries = await merging.draft.rows('diaryEntries');
  const athletes = new Map(entries.map(({ id, athlete_id }) => [id, athlete_id]));
  // One watch can serve several athletes.
  const sourceOf = ({ diary_entry_id, health_source_id }: WireRecord | DiaryActivity) =>
    health_source_id && `${athletes.get(diary_entry_id as string)} ${health_source_id}`;
  const idBySource = new Map<unknown, string>();
  const imported = new Set<unknown>();
  for (const activity of await merging.draft.rows('diaryActivities')) {
    const source = sourceOf(activity);
    if (!source || gone.has(activity.id)) continue;
    idBySource.set(source, activity.id);
    imported.add(activity.id);
  }
  const wanted = others.filter((activity) => {
    const source = sourceOf(activity);
    const { id } = activity;
    // Of two that are both here, one may be the device's alone, refused by the server.
    if (!source || imported.has(id)) return true;
    const known = idBySource.get(source);
    if (known !== undefined && known !== id) {
      // The server keeps one of the two, but has not heard of ours yet.
      if (merging.guard.isKept('diary_activity', known)) {
        merging.hasLeftOut = true;
        return false;
      }
      // It has refused ours, or deleted it.
      deleted.push({ id: known, deleted_at: activity.synced_at ?? '' });
    }
    idBySource.set(source, id as string);
    return true;
  });
  const merged = mergeRows(
    await merging.draft.rows('diaryActivities'),
    [...deleted, ...wanted.map(withActivityType)],
    merging.guard.ofKind('diary_activity'),
  );
  return merging.take('diaryActivities', merged);
}
