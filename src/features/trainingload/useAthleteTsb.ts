import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { parseDate } from '@/shared/days';
import { useToday } from '@/ui/hooks/useToday';
import { dailyTssOf } from './dailyTssOf';
import { firstDayOfLoad, formsByDay } from './model/trainingLoad';

/**
 * The athlete's form on those of the last n days that have one, oldest first, by the diary on the device.
 * The same map until something that it rests on changes.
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
    return formsByDay(dailyTssOf(athlete, recent, activities, now), n, now);
  }, [today, athlete, entries, activities, n]);
}

/** Today's form; null when there is nothing to tell it from. */
export function useAthleteTsb(athleteId: string | null | undefined): number | null {
  const [tsb] = useAthleteTsbSeries(athleteId, 1).values();
  return tsb ?? null;
}
