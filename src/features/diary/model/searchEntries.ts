import { searchFor } from '@/shared/search';
import type { DiaryEntry } from './diaryEntry';

/** Characters that a text must have to be searched. */
export const DIARY_SEARCH_MIN_LENGTH = 2;
export const DIARY_SEARCH_LIMIT = 50;

/** In the order in which a match is shown. */
function searchedTexts(entry: DiaryEntry) {
  const { title, content, goals, went_well, to_improve, activities = [] } = entry;
  const ofActivities = activities.flatMap((each) => [each.notes, each.custom_activity_name]);
  return [title, content, goals, went_well, to_improve, ...ofActivities];
}

/** The first text of the entry that holds what was typed. */
export function getMatchedField(entry: DiaryEntry, typed: string): string | null {
  const isFound = searchFor(typed);
  return searchedTexts(entry).find((text) => text && isFound(text)) ?? null;
}

/** Nothing typed finds every entry. */
export const diaryEntryMatchesText = (entry: DiaryEntry, typed: string): boolean =>
  searchFor(typed)(...searchedTexts(entry));

/** The latest days first; those of one day keep their order. */
export function newestMatches(entries: readonly DiaryEntry[], typed: string): DiaryEntry[] {
  const dayOf = ({ entry_date }: DiaryEntry) => entry_date ?? '';
  return entries
    .filter((entry) => diaryEntryMatchesText(entry, typed))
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
