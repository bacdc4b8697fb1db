import { rowsBy } from '@/data/rows';
import { useAthleteById } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import { HealthWorkoutSuggestions } from '@/features/health/workouts/HealthWorkoutSuggestions';
import { useOffersWorkouts } from '@/features/health/workouts/useOffersWorkouts';
import { parseDate } from '@/shared/days';
import { haptics } from '@/ui/haptics';
import type { DiaryActivity } from '../model/diaryActivity';
import { importedIn, useAthleteActivities } from '../useAthleteActivities';

interface Props {
  athleteId: string;
  /** Missing while the entry is new. */
  entryId?: string;
  day: string;
  activities: readonly DiaryActivity[];
  onAdd: (activity: DiaryActivity) => void;
}

/** What the user's watch recorded on the entry's day; nothing in the diary of somebody else. */
export function WorkoutsToImport({ athleteId, entryId, day, activities, onAdd }: Props) {
  const athlete = useAthleteById(athleteId);
  const inOtherEntries = useAthleteActivities(athleteId, entryId);
  const entries = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const entriesOfDay = new Set(
    entries.filter(({ entry_date }) => entry_date === day).map(({ id }) => id),
  );
  const alsoOfDay = inOtherEntries.filter((each) => entriesOfDay.has(each.diary_entry_id));
  if (!useOffersWorkouts(athleteId) || !athlete) return null;
  return (
    <HealthWorkoutSuggestions
      date={parseDate(day)}
      dateKey={day}
      // It is set when the entry is saved.
      entryId=""
      existingHealthSourceIds={[...importedIn([...inOtherEntries, ...activities])]}
      existingActivities={[...activities, ...alsoOfDay]}
      currentSortOrder={activities.length}
      athleteBirthDate={athlete.birth_date}
      hrZoneSettings={athlete.hr_zone_settings}
      onImport={(activity) => {
        haptics.light();
        onAdd(activity);
      }}
    />
  );
}
