import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import type { DiaryActivity } from './model/diaryActivity';

/** All that stand in an athlete's diary, but for one entry's. */
export function useAthleteActivities(athleteId: string, exceptEntryId?: string): DiaryActivity[] {
  const entries = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const { getActivitiesForEntry } = useStore.getState();
  return entries.flatMap(({ id }) => (id === exceptEntryId ? [] : getActivitiesForEntry(id)));
}

/** The health store's ids of what was imported. */
export const importedIn = (activities: readonly DiaryActivity[]): Set<string> =>
  new Set(activities.flatMap(({ health_source_id: id }) => id || []));
