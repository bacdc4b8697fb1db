import type { DiaryActivity } from './diaryActivity';
import type { DiaryEntry } from './diaryEntry';

/** "server": rows that the server has just sent; "fill": rows that may only fill gaps. */
export type DiaryRowSource = 'server' | 'fill';

/** Edits made here and not yet sent are never written over. */
export function mergeDiaryEntryRows(
  stored: readonly DiaryEntry[],
  incoming: readonly DiaryEntry[],
  source: DiaryRowSource,
): readonly DiaryEntry[] {
  return upsertRows(
    stored,
    incoming,
    (_, existing) => !existing || (source === 'server' && !existing.is_dirty),
  );
}

/** The activities of an entry with unsent edits are left alone altogether. */
export function mergeDiaryActivityRows(
  stored: readonly DiaryActivity[],
  incoming: readonly DiaryActivity[],
  mergedEntries: readonly DiaryEntry[],
  source: DiaryRowSource,
): readonly DiaryActivity[] {
  if (incoming.length === 0) return stored;
  const edited = new Set(
    source === 'server'
      ? mergedEntries.filter((entry) => entry.is_dirty).map((entry) => entry.id)
      : [],
  );
  return upsertRows(
    stored,
    incoming,
    (activity, existing) =>
      !edited.has(activity.diary_entry_id) &&
      (!existing || (source === 'server' && !existing.is_dirty)),
  );
}

/** Gives the stored list itself when nothing was to write, so that no reader is disturbed. */
function upsertRows<Row extends { id: string }>(
  stored: readonly Row[],
  incoming: readonly Row[],
  mayWrite: (row: Row, existing: Row | undefined) => boolean,
): readonly Row[] {
  if (incoming.length === 0) return stored;
  let merged: Row[] | null = null;
  const places = new Map(stored.map((row, place) => [row.id, place]));
  for (const row of incoming) {
    // The rows come from outside.
    if (typeof row?.id !== 'string') continue;
    const place = places.get(row.id);
    const existing = place === undefined ? undefined : (merged ?? stored)[place];
    if (!mayWrite(row, existing)) continue;
    if (existing && (existing === row || JSON.stringify(existing) === JSON.stringify(row)))
      continue;
    merged ??= [...stored];
    if (place === undefined) places.set(row.id, merged.push(row) - 1);
    else merged[place] = row;
  }
  return merged ?? stored;
}

/** Gives the named entries that carry no activities their own from the list, in order. */
export function withActivities(
  entries: readonly DiaryEntry[],
  activities: readonly DiaryActivity[],
  entryIds: ReadonlySet<string>,
): DiaryEntry[] {
  let byEntry: Map<string, DiaryActivity[]> | null = null;
  let isChanged = false;
  const result = entries.map((entry) => {
    if (!entryIds.has(entry.id) || entry.activities?.length) return entry;
    byEntry ??= activitiesByEntry(activities);
    const own = byEntry.get(entry.id);
    if (!own) return entry;
    isChanged = true;
    return { ...entry, activities: own };
  });
  return isChanged ? result : (entries as DiaryEntry[]);
}

/** Each entry's activities in their order. */
export function activitiesByEntry(
  activities: readonly DiaryActivity[],
): Map<string, DiaryActivity[]> {
  const byEntry = new Map<string, DiaryActivity[]>();
  for (const activity of activities) {
    const own = byEntry.get(activity.diary_entry_id);
    if (own) own.push(activity);
    else byEntry.set(activity.diary_entry_id, [activity]);
  }
  for (const own of byEntry.values()) {
    own.sort((a, b) => (a.sort_order ?? 0) - (b.sort_order ?? 0));
  }
  return byEntry;
}
