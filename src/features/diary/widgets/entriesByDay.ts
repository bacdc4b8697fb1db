import type { DiaryEntry } from '../model/diaryEntry';

/** Each day's in the order of the list. */
export function entriesByDay(entries: readonly DiaryEntry[]): Map<string, DiaryEntry[]> {
  const byDay = new Map<string, DiaryEntry[]>();
  for (const entry of entries) {
    const day = byDay.get(entry.entry_date);
    if (day) day.push(entry);
    else byDay.set(entry.entry_date, [entry]);
  }
  return byDay;
}
