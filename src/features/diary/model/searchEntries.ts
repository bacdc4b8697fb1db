import type { DiaryEntry } from './diaryEntry';

/** Characters that a text must have to be searched, white space included. */
export const DIARY_SEARCH_MIN_LENGTH = 2;
export const DIARY_SEARCH_LIMIT = 50;

/** In the order in which a match is shown. */
function* searchedTexts(entry: DiaryEntry) {
  const { title, content, goals, went_well, to_improve, activities = [] } = entry;
  yield* [title, content, goals, went_well, to_improve];
  for (const { notes, custom_activity_name } of activities) yield* [notes, custom_activity_name];
}

function findText(entry: DiaryEntry, needle: string): string | null {
  for (const text of searchedTexts(entry)) {
    if (text?.toLowerCase().includes(needle)) return text;
  }
  return null;
}

/** An empty text matches every entry. */
export function diaryEntryMatchesText(entry: DiaryEntry, text: string): boolean {
  const needle = text.trim().toLowerCase();
  return needle === '' || findText(entry, needle) !== null;
}

/** The first text of the entry that holds the query as it was typed. */
export function getMatchedField(entry: DiaryEntry, query: string): string | null {
  return findText(entry, query.toLowerCase());
}

/** The latest days first; those of one day keep their order. */
export function newestMatches(entries: readonly DiaryEntry[], text: string): DiaryEntry[] {
  const dayOf = ({ entry_date }: DiaryEntry) => entry_date ?? '';
  return entries
    .filter((entry) => diaryEntryMatchesText(entry, text))
    .sort((one, other) => (dayOf(one) < dayOf(other) ? 1 : -Number(dayOf(one) > dayOf(other))))
    .slice(0, DIARY_SEARCH_LIMIT);
}

/** Of the entries on this device. */
export function searchDiaryEntriesLocally(
  entries: readonly DiaryEntry[],
  query: string,
): DiaryEntry[] {
  return query.trim().length < DIARY_SEARCH_MIN_LENGTH ? [] : newestMatches(entries, query);
}
