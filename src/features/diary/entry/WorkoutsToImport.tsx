import { useAthleteById } from '@/data/store/selectors';
import type { Athlete } from '@/features/athletes/model/athlete';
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
export function WorkoutsToImport(props: Props) {
  const athlete = useAthleteById(props.athleteId);
  const isOffered = useOffersWorkouts(props.athleteId);
  return isOffered && athlete ? <Workouts {...props} athlete={athlete} /> : null;
}

/** Apart, since it reads the whole diary with each key. */
function Workouts({ athlete, entryId, day, activities, onAdd }: Props & { athlete: Athlete }) {
  const others = useAthleteActivities(athlete.id, entryId);
  return (
    <HealthWorkoutSuggestions
      date={parseDate(day)}
      dateKey={day}
      // It is set when the entry is saved.
      entryId=""
      existingHealthSourceIds={[...importedIn([...others.all, ...activities])]}
      existingActivities={[...activities, ...others.ofDay(day)]}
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
