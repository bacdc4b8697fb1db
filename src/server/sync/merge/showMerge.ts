import type { CollectionName } from '@/data/storage/collections';
import { type AppState, useStore } from '@/data/store/useStore';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { activitiesByEntry } from '@/features/diary/model/mergeDiaryRows';
import { storeField } from '../storeFields';
import type { StoredRow } from './mergeRows';

export interface ListChange {
  before: readonly StoredRow[];
  after: readonly StoredRow[];
}

interface Delta {
  changed: ReadonlyMap<string, StoredRow>;
  removed: ReadonlySet<string>;
}

/**
 * Puts into the store what a merge changed, and that alone: a screen may have written a record
 * that it is only about to show.
 */
export function showMerge(changes: ReadonlyMap<CollectionName, ListChange>): void {
  if (changes.size === 0) return;
  useStore.setState((state) => {
    const lists: Partial<Record<keyof AppState, readonly StoredRow[]>> = {};
    const deltas = new Map<CollectionName, Delta>();
    for (const [name, change] of changes) {
      const delta = deltaOf(change);
      const field = storeField(name);
      const shown = state[field] as unknown as readonly StoredRow[];
      deltas.set(name, delta);
      // A first pull fills everything.
      const isFilled = shown.length === 0 && change.before.length === 0;
      lists[field] = isFilled ? [...change.after] : applyDelta(shown, delta);
    }
    const entries = (lists.diaryEntries ?? state.diaryEntries) as readonly DiaryEntry[];
    const activities = (lists.diaryActivities ?? state.diaryActivities) as readonly DiaryActivity[];
    const stale = entriesToFill(deltas, changes.get('diaryActivities')?.before);
    if (stale.size > 0) lists.diaryEntries = withOwnActivities(entries, activities, stale);
    return lists as Partial<AppState>;
  });
}

function deltaOf({ before, after }: ListChange): Delta {
  const unchanged = new Set(before);
  const changed = new Map<string, StoredRow>();
  const removed = new Set(before.map(({ id }) => id));
  for (const row of after) {
    removed.delete(row.id);
    if (!unchanged.has(row)) changed.set(row.id, row);
  }
  return { changed, removed };
}

function applyDelta(shown: readonly StoredRow[], { changed, removed }: Delta): StoredRow[] {
  const added = new Map(changed);
  const rows: StoredRow[] = [];
  for (const row of shown) {
    if (removed.has(row.id)) continue;
    rows.push(changed.get(row.id) ?? row);
    added.delete(row.id);
  }
  return [...rows, ...added.values()];
}

/** Entries show their activities: those that came anew, and those whose activities changed. */
function entriesToFill(
  deltas: ReadonlyMap<CollectionName, Delta>,
  activitiesBefore: readonly StoredRow[] = [],
): ReadonlySet<string> {
  const ids = new Set(deltas.get('diaryEntries')?.changed.keys());
  const activities = deltas.get('diaryActivities');
  if (!activities) return ids;
  const entryOf = (row: StoredRow) => (row as DiaryActivity).diary_entry_id;
  for (const activity of activities.changed.values()) ids.add(entryOf(activity));
  for (const activity of activitiesBefore) {
    if (activities.removed.has(activity.id)) ids.add(entryOf(activity));
  }
  return ids;
}

function withOwnActivities(
  entries: readonly DiaryEntry[],
  activities: readonly DiaryActivity[],
  ids: ReadonlySet<string>,
): readonly StoredRow[] {
  const own = activitiesByEntry(activities.filter((row) => ids.has(row.diary_entry_id)));
  return entries.map((entry) =>
    ids.has(entry.id) ? { ...entry, activities: own.get(entry.id) ?? [] } : entry,
  );
}
