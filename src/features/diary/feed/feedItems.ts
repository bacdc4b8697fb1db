import { rowsBy } from '@/data/rows';
import type { DiaryActivity } from '../model/diaryActivity';
import type { DiaryEntry, EntryType } from '../model/diaryEntry';
import { isSession } from '../model/isSession';
import { sumNumbers } from '../model/sumNumbers';

/** The header above a month's entries. */
export interface FeedMonth {
  /** "YYYY-MM". */
  month: string;
  entries: DiaryEntry[];
}

/** Entries stand in the list as they are in the store: a change of one touches no other row. */
export type FeedItem = FeedMonth | DiaryEntry;

export const isMonth = (item: FeedItem): item is FeedMonth => 'month' in item;

/** The latest first, on every device alike; of one day those without a time stand last. */
export function newestFirst(entries: readonly DiaryEntry[]): DiaryEntry[] {
  return [...entries].sort(
    (one, other) => compare(momentOf(other), momentOf(one)) || compare(one.id, other.id),
  );
}

/** Only rows from the server have seconds. */
const momentOf = ({ entry_date, entry_time }: DiaryEntry) =>
  `${entry_date} ${entry_time?.slice(0, 5) ?? ''}`;
const compare = (one: string, other: string) => (one < other ? -1 : Number(one > other));

/** Of all types without one. */
export const entriesOfType = (entries: readonly DiaryEntry[], type: EntryType | null) =>
  type === null ? entries : entries.filter(({ entry_type }) => entry_type === type);

/** The entries below the headers of their months; they come sorted. */
export function feedItems(entries: readonly DiaryEntry[]): FeedItem[] {
  const items: FeedItem[] = [];
  let latest: FeedMonth | undefined;
  for (const entry of entries) {
    const month = entry.entry_date.slice(0, 7);
    if (latest?.month !== month) {
      latest = { month, entries: [] };
      items.push(latest);
    }
    latest.entries.push(entry);
    items.push(entry);
  }
  return items;
}

/** Whether there is more room above the row: a check-in stands near what was done that day. */
export function standsApart(entry: DiaryEntry, above: FeedItem | undefined): boolean {
  if (!above || isMonth(above) || above.entry_date !== entry.entry_date) return true;
  return [entry, above].every(({ entry_type }) => entry_type !== 'daily_check_in');
}

/** What was done in a month; of a long diary only the months in sight are summed. */
export function monthSums(entries: readonly DiaryEntry[], activities: readonly DiaryActivity[]) {
  const done = entries.flatMap(({ id }) => rowsBy(activities, 'diary_entry_id', id));
  return {
    totalKm: sumNumbers(done.map(({ distance_km }) => distance_km)),
    totalMinutes: sumNumbers(done.map(({ duration_minutes }) => duration_minutes)),
    sessionCount: entries.filter(isSession).length,
  };
}
