import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, Text, View } from 'react-native';
import { type HealthWorkout, healthSourceName } from '@/features/health/store/healthStoreTypes';
import { localStartOf } from '@/features/health/store/placeClock';
import { getWorkoutHistory, withHeartRate } from '@/features/health/workouts/availableWorkouts';
import { notImportedHere, workoutsToOffer } from '@/features/health/workouts/workoutDuplicates';
import { formatClock, formatWeekdayDate } from '@/shared/dateFormat';
import { toDateString } from '@/shared/days';
import { FormModal } from '@/ui/components/FormModal';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { type AthleteActivities, importedIn } from '../useAthleteActivities';
import { WorkoutRow } from './WorkoutRow';

const DAYS = 180;
const months = 6;

interface Props {
  /** Those of the athlete's diary: what is imported isn't offered again. */
  activities: AthleteActivities;
  onPick: (workout: HealthWorkout) => void;
  onClose: () => void;
}

/** The workouts of the last half year. */
export function WorkoutHistory({ activities, onPick, onClose }: Props) {
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const [workouts, setWorkouts] = useState<HealthWorkout[] | null>(null);
  const [isPicked, setIsPicked] = useState(false);
  useEffect(() => {
    void getWorkoutHistory(DAYS).then(setWorkouts);
  }, []);
  const offered = workouts && workoutsToOffer(workouts, importedIn(activities.all));
  const alikeOf = (workout: HealthWorkout) =>
    notImportedHere(activities.ofDay(toDateString(localStartOf(workout))), workouts ?? []);
  const pick = async (workout: HealthWorkout) => {
    if (isPicked) return;
    setIsPicked(true);
    onPick(await withHeartRate(workout));
  };
  return (
    <FormModal
      visible
      narrow
      hideSave
      title={t('diary.healthWorkouts.selectFromHistory', { months })}
      onClose={onClose}
    >
      <View style={{ gap: spacing.sm }}>
        {(!offered || isPicked) && <ActivityIndicator color={colors.textSecondary} />}
        {offered?.length === 0 && (
          <>
            <Text style={fieldStyles.label}>
              {t('diary.healthWorkouts.noHistoryWorkouts', { months })}
            </Text>
            <Text testID="quick-history-hint" style={fieldStyles.label}>
              {t('health.workouts.linkHistoryHint', { store: healthSourceName })}
            </Text>
          </>
        )}
        {offered?.map((workout) => (
          <WorkoutRow
            key={workout.id}
            workout={workout}
            when={`${formatWeekdayDate(localStartOf(workout))}, ${formatClock(localStartOf(workout))}`}
            comparedWith={alikeOf(workout)}
            onPress={() => void pick(workout)}
          />
        ))}
      </View>
    </FormModal>
  );
}
