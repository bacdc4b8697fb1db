import { useEffect, useMemo, useState } from 'react';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useRecordsOf } from '@/data/useRecordsOf';
import { loadEntries } from '@/features/diary/loadEntries';
import { logger } from '@/shared/logger';
import { getWeekBoundaries, isDateInWeek } from '@/shared/weeks';
import { useToday } from '@/ui/hooks/useToday';
import { weekSummary } from './weekSummary';

/** The athlete's current week, by the day on which the user's weeks begin. */
export function useWeekSummary(athleteId: string) {
  const today = useToday();
  const weekStart = useStore((state) => state.user?.week_start_day);
  const { startDate, endDate } = getWeekBoundaries(today, weekStart);
  const entries = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const areRecordsThere = useRecordsOf(athleteId, 'recent');
  // Before the first sync the server may still have what was deleted here.
  const isSettled = useStore((state) => state.isInitialSyncComplete) && areRecordsThere;
  const [isFetching, setIsFetching] = useState(false);

  useEffect(() => {
    if (!isSettled) return;
    const isKnown = rowsBy(useStore.getState().diaryEntries, 'athlete_id', athleteId).some(
      (entry) =>
        isDateInWeek(entry.entry_date, startDate, endDate) && Boolean(entry.activities?.length),
    );
    if (isKnown) {
      logger.debug('[MyProfileCard] Using cached entries with activities');
      return;
    }
    let isWanted = true;
    setIsFetching(true);
    loadEntries(athleteId, { start_date: startDate, end_date: endDate })
      .catch((error) => logger.error('[MyProfileCard] Failed to fetch diary entries:', error))
      .finally(() => {
        if (isWanted) setIsFetching(false);
      });
    return () => {
      isWanted = false;
      setIsFetching(false);
    };
  }, [isSettled, athleteId, startDate, endDate]);

  const summary = useMemo(
    () => weekSummary(entries, { startDate, endDate }),
    [entries, startDate, endDate],
  );
  return { summary, isLoading: !summary && (isFetching || !areRecordsThere) };
}
