import type { DiaryEntry } from './diaryEntry';

/**
 * The events of an entry. It keeps them in `event_ids` and the first of them in `event_id` as well;
 * where another writer changed only one of the two, `event_id` decides about the first place.
 */
export function entryEventIds(entry: Pick<DiaryEntry, 'event_ids' | 'event_id'>): string[] {
  const { event_ids: stored, event_id: first } = entry;
  if (!Array.isArray(stored)) return first ? [first] : [];
  if (first === undefined) return stored;
  const ids = [...new Set(stored.filter((id) => id && typeof id === 'string'))];
  if ((first || undefined) === ids[0]) return stored;
  const others = ids.slice(1);
  return first ? [...new Set([first, ...others])] : others;
}

/** The latest day first. */
export function entriesOfEvent(entries: readonly DiaryEntry[], eventId: string): DiaryEntry[] {
  return entries
    .filter(
      (entry) =>
        // Most entries have no event at all, and a squad has tens of thousands.
        (entry.event_id === eventId || entry.event_ids?.includes(eventId)) &&
        entryEventIds(entry).includes(eventId),
    )
    .sort((a, b) => b.entry_date.localeCompare(a.entry_date));
}
