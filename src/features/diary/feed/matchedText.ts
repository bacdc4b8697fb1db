import { placeOf } from '@/shared/search';
import type { DiaryEntry } from '../model/diaryEntry';
import { getMatchedField } from '../model/searchEntries';

const MAX_LENGTH = 100;

/**
 * Where the query was found, in three parts of which the second is the match; null when the title
 * tells it already.
 */
export function matchedText(entry: DiaryEntry, query: string): [string, string, string] | null {
  const text = getMatchedField(entry, query);
  if (!text || text === entry.title) return null;
  const shown = text.slice(0, MAX_LENGTH);
  const place = placeOf(query, shown);
  if (!place) return [shown, '', ''];
  const [start, end] = place;
  return [shown.slice(0, start), shown.slice(start, end), shown.slice(end)];
}
