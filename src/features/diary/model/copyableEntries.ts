import { addDays, toDateString } from '@/shared/days';
import type { DiaryEntry } from './diaryEntry';

const DAYS = 60;

/** What a new entry of the day may be copied from, the latest first; all entries are of one athlete. */
export function copyableEntries(
  entries: readonly DiaryEntry[],
  day: string,
  now: Date = new Date(),
): DiaryEntry[] {
  const first = toDateString(addDays(now, -DAYS));
  return entries
    .filter(({ entry_date }) => entry_date !== day && entry_date >= first)
    .sort((a, b) => b.entry_date.localeCompare(a.entry_date));
}
