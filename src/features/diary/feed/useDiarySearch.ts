import { useEffect, useState } from 'react';
import { rowsBy } from '@/data/rows';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { type FoundEntries, searchEntries } from '../loadEntries';
import type { DiaryEntry } from '../model/diaryEntry';
import { DIARY_SEARCH_MIN_LENGTH } from '../model/searchEntries';

/** So long nothing may have been typed. */
const QUIET_MS = 300;

/**
 * What was found stays until the next search has ended. Null before the first one, and for a text that
 * is too short.
 */
export function useDiarySearch(athleteId: string, text: string, entries: readonly DiaryEntry[]) {
  const stored = useSeenState((state) => state.diaryEntries);
  const [found, setFound] = useState<FoundEntries | null>(null);
  const [isSearching, setIsSearching] = useState(false);
  const search = useSteadyHandler(async (typed: string, isWanted: () => boolean) => {
    setIsSearching(true);
    const answer = await searchEntries(athleteId, typed, () => entries);
    if (!isWanted()) return;
    setFound(answer);
    setIsSearching(false);
  });

  useEffect(() => {
    if (text.length < DIARY_SEARCH_MIN_LENGTH) return setFound(null);
    let isLatest = true;
    const timer = setTimeout(() => void search(text, () => isLatest), QUIET_MS);
    return () => {
      isLatest = false;
      clearTimeout(timer);
      setIsSearching(false);
    };
  }, [text, search]);

  // As they are now: some may have been changed or deleted since.
  const results = found && {
    ...found,
    entries: found.entries.flatMap(
      ({ id }) => rowsBy(entries, 'id', id)[0] ?? rowsBy(stored, 'id', id),
    ),
  };
  return { found: results, isSearching };
}
