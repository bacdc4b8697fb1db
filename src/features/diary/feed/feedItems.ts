import { rowsBy } from '@/data/rows';
import type { DiaryActivity } from '../model/diaryActivity';
import type { DiaryEntry, EntryType } from '../model/diaryEntry';
import { sumNumbers } from '../model/sumNumbers';

/** The header above a month's entries, with what was done in them. */
export interface FeedMonth {
  /** "YYYY-MM". */
  month: string;
  totalKm: number;
  totalMinutes: number;
  /** Trainings and races. */
  sessionCount: number;
}

/** Entries stand in the list as they are in the store: a change of one touches no other row. */
export type FeedItem = FeedMonth | DiaryEntry;

export const isMonth = (item: FeedItem): item is FeedMonth => 'sessionCount' in item;

/** The latest day first; those of one day keep their order. */
export function newestFirst(entries: readonly DiaryEntry[]): DiaryEntry[] {
  return [...entries].sort((one, other) => compareDays(other.entry_date, one.entry_date));
}

const compareDays = (one: string, other: string) => (one < other ? -1 : Number(one > other));

/** Of all types without one. */
export const entriesOfType = (entries: readonly DiaryEntry[], type: EntryType | null) =>
  type === null ? entries : entries.filter(({ entry_type }) => entry_type === type);

/** The entries below the headers of their months; they come sorted. */
export function feedItems(
  entries: readonly DiaryEntry[],
  activities: readonly DiaryActivity[],
): FeedItem[] {
  const items: FeedItem[] = [];
  let month: FeedMonth | undefined;
  for (const entry of entries) {
    const name = entry.entry_date.slice(0, 7);
    if (month?.month !== name) {
      month = { month: name, totalKm: 0, totalMinutes: 0, sessionCount: 0 };
      items.push(month);
    }
    const done = rowsBy(activities, 'diary_entry_id', entry.id);
    month.totalKm += sumNumbers(done.map(({ distance_km }) => distance_km));
    month.totalMinutes += sumNumbers(done.map(({ duration_minutes }) => duration_minutes));
    if (entry.entry_type === 'training' || entry.entry_type === 'race') month.sessionCount += 1;
    items.push(entry);
  }
  return items;
}
