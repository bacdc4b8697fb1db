import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { parseDate } from '@/shared/days';
import { useToday } from '@/ui/hooks/useToday';
import { dailyTssOf } from './dailyTssOf';
import { firstDayOfLoad, tsbSeries } from './model/trainingLoad';

/**
 * The athlete's form on each of the last n days, oldest first, by the diary on the device. Empty when
 * nothing in these days was a load. The same map until something that it rests on changes.
 */
export function useAthleteTsbSeries(
  athleteId: string | null | undefined,
  n: number,
): ReadonlyMap<string, number> {
  const today = useToday();
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const entries = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const activities = useStore((state) => (athleteId ? state.diaryActivities : null));
  return useMemo(() => {
    if (!activities) return new Map();
    const now = parseDate(today);
    const firstDay = firstDayOfLoad(n, now);
    const recent = entries.filter(({ entry_date }) => entry_date >= firstDay);
    const dailyTss = dailyTssOf(athlete, recent, activities, now);
    if (dailyTss.size === 0) return new Map();
    return new Map(tsbSeries(dailyTss, n, now).map(({ date, tsb }) => [date, tsb]));
  }, [today, athlete, entries, activities, n]);
}

/** Today's form; null when there is nothing to tell it from. */
export function useAthleteTsb(athleteId: string | null | undefined): number | null {
  const [tsb] = useAthleteTsbSeries(athleteId, 1).values();
  return tsb ?? null;
}
