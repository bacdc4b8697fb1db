import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';

/** The health store's ids of what stands in an athlete's diary already, but for one entry's. */
export function useImportedWorkouts(athleteId: string, exceptEntryId?: string): Set<string> {
  const entries = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const { getActivitiesForEntry } = useStore.getState();
  return new Set(
    entries.flatMap(({ id }) =>
      id === exceptEntryId
        ? []
        : getActivitiesForEntry(id).flatMap(({ health_source_id }) => health_source_id || []),
    ),
  );
}
