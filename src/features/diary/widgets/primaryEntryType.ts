import type { DiaryEntry, EntryType } from '../model/diaryEntry';

const byWeight: EntryType[] = [
  'race',
  'training',
  'pre_competition',
  'post_competition',
  'rest_day',
  'note',
  'daily_check_in',
];

/** The one type that stands for a day with these entries. */
export function getPrimaryEntryType(entries: readonly DiaryEntry[]): EntryType | null {
  const types = entries.map(({ entry_type }) => entry_type);
  return byWeight.find((type) => types.includes(type)) ?? types[0] ?? null;
}
