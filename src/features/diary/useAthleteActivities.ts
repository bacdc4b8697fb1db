import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import type { DiaryActivity } from './model/diaryActivity';
import type { DiaryEntry } from './model/diaryEntry';

/** Those that stand in an athlete's diary, but for one entry's. */
export interface AthleteActivities {
  all: DiaryActivity[];
  /** Only one of the workout's own day can be the same training. */
  ofDay: (day: string) => DiaryActivity[];
}

export function useAthleteActivities(athleteId: string, exceptEntryId?: string): AthleteActivities {
  const entries = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const { getActivitiesForEntry } = useStore.getState();
  const others = entries.filter(({ id }) => id !== exceptEntryId);
  const activitiesOf = (some: readonly DiaryEntry[]) =>
    some.flatMap(({ id }) => getActivitiesForEntry(id));
  return {
    all: activitiesOf(others),
    ofDay: (day) => activitiesOf(others.filter(({ entry_date }) => entry_date === day)),
  };
}

/** The health store's ids of what was imported. */
export const importedIn = (activities: readonly DiaryActivity[]): Set<string> =>
  new Set(activities.flatMap(({ health_source_id: id }) => id || []));
