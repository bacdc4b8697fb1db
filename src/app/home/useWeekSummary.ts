import { useEffect, useMemo, useState } from 'react';
import { logger } from '@/app/shared/logger';
import { getWeekBoundaries, isDateInWeek } from '@/app/shared/weeks';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useRecordsOf } from '@/data/useRecordsOf';
import { apiClient } from '@/server/apiClient';
import { useToday } from '@/ui/hooks/useToday';
import { weekSummary } from './weekSummary';

/** The athlete's current week, by the day on which the user's weeks begin. */
export function useWeekSummary(athleteId: string) {
  const today = useToday();
  const weekStart = useStore((state) => state.user?.week_start_day);
  const { startDate, endDate } = getWeekBoundaries(today, weekStart);
  const entries = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const areRecordsThere = useRecordsOf(athleteId);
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
    void fetchDiaryEntries(athleteId, startDate, endDate).then((answer) => {
      // Somebody else may be signed in by now.
      if (!isWanted) return;
      setIsFetching(false);
      if (answer) useStore.getState().mergeDiaryEntries(answer, [], 'fill');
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

async function fetchDiaryEntries(athlete_id: string, start_date: string, end_date: string) {
  logger.debug('[MyProfileCard] Fetching diary entries from API for athlete:', athlete_id);
  try {
    const { data } = await apiClient.getDiaryEntries({ athlete_id, start_date, end_date });
    if (data) logger.debug('[MyProfileCard] Fetched', data.length, 'diary entries from API');
    return data;
  } catch (error) {
    logger.error('[MyProfileCard] Failed to fetch diary entries:', error);
  }
}
