import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { HealthWorkout } from '@/features/health/store/healthStoreTypes';
import { localStartOf } from '@/features/health/store/placeClock';
import {
  type ComparedActivity,
  checkWorkoutDuplicate,
} from '@/features/health/workouts/workoutDuplicates';
import { formatWorkoutDistance, workoutName } from '@/features/health/workouts/workoutTexts';
import { mapWorkoutType } from '@/features/health/workouts/workoutType';
import { formatClock } from '@/shared/dateFormat';
import { formatTotalDuration } from '@/shared/durations';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ActivityTypeBadge } from '../icons/ActivityTypeIcon';

interface Props {
  workout: HealthWorkout;
  onPress: () => void;
  /** For one of an earlier day; else its hour is enough. */
  when?: string;
  /** A workout that may be one of these says so. */
  comparedWith?: readonly ComparedActivity[];
}

export function WorkoutRow({ workout, onPress, when, comparedWith = [] }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { type, duration, distance, calories } = workout;
  const figures = [
    when ?? formatClock(localStartOf(workout)),
    duration > 0 && formatTotalDuration(duration),
    distance && formatWorkoutDistance(distance, 1),
    when && calories && `${calories} kcal`,
  ];
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.workout, pressed && styles.pressed]}
    >
      <ActivityTypeBadge type={mapWorkoutType(type)} size={36} />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {workoutName(t, workout)}
        </Text>
        <Text style={styles.note}>{figures.filter(Boolean).join(' · ')}</Text>
        {checkWorkoutDuplicate(workout, comparedWith).isDuplicate && (
          <Text
            testID={`quick-${when ? 'history' : 'health'}-duplicate-${workout.id}`}
            style={styles.warning}
          >
            {t('health.workouts.possibleDuplicate')}
          </Text>
        )}
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    workout: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      padding: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    pressed: { opacity: 0.7 },
    texts: { flex: 1, gap: 2 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    note: { ...typography.caption, color: colors.textSecondary },
    warning: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textWarning,
    },
  }),
);
