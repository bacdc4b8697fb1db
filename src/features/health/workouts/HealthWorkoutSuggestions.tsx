import IconHeartbeat from '@tabler/icons-react-native/IconHeartbeat';
import IconRefresh from '@tabler/icons-react-native/IconRefresh';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import { getEffectiveMaxHR } from '@/features/trainingload/model/heartRateLimits';
import type { HrZoneSettings } from '@/features/trainingload/model/hrZoneSettings';
import { formatClock } from '@/shared/dateFormat';
import { isDayKey, toDateString } from '@/shared/days';
import { formatTotalDuration } from '@/shared/durations';
import { Pressable } from '@/ui/components/Pressable';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { type HealthWorkout, healthSourceName } from '../store/healthStoreTypes';
import { localStartOf } from '../store/placeClock';
import { useWorkoutsOfDay } from './useWorkoutsOfDay';
import { WorkoutConfirmationModal } from './WorkoutConfirmationModal';
import { WorkoutFailure } from './WorkoutFailure';
import { notImportedHere, workoutsToOffer } from './workoutDuplicates';
import { formatWorkoutDistance, workoutName } from './workoutTexts';

interface Props {
  date: Date;
  /** "YYYY-MM-DD"; wins over `date`. */
  dateKey?: string;
  entryId: string;
  existingHealthSourceIds: readonly string[];
  existingActivities?: readonly DiaryActivity[];
  /** Gets the finished activity; nothing is written here. */
  onImport: (activity: DiaryActivity) => void;
  currentSortOrder: number;
  athleteBirthDate: string | null | undefined;
  hrZoneSettings: HrZoneSettings | null | undefined;
}

/** The workouts of the entry's day that the health store has and the entry doesn't. */
export function HealthWorkoutSuggestions(props: Props) {
  const { date, dateKey, existingHealthSourceIds, athleteBirthDate, hrZoneSettings } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [picked, setPicked] = useState<HealthWorkout | null>(null);
  const day = isDayKey(dateKey) ? dateKey : toDateString(date);
  const maxHR = getEffectiveMaxHR(athleteBirthDate, hrZoneSettings);
  const { loaded, isReading, refresh } = useWorkoutsOfDay(day, maxHR);
  const offered = workoutsToOffer(loaded?.workouts ?? [], new Set(existingHealthSourceIds));
  const error = loaded?.error;
  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <IconHeartbeat size={20} color={colors.textSecondary} />
        <Text role="heading" aria-level={2} style={styles.title}>
          {t('health.workouts.suggestions')}
        </Text>
        {offered.length > 0 && <Text style={styles.note}>{offered.length}</Text>}
        <Pressable
          role="button"
          aria-label={t('health.workouts.refresh')}
          disabled={isReading}
          onPress={refresh}
          style={styles.button}
        >
          {isReading && loaded ? (
            <ActivityIndicator size="small" color={colors.textSecondary} />
          ) : (
            <IconRefresh size={20} color={colors.textSecondary} />
          )}
        </Pressable>
      </View>
      {!loaded && <ActivityIndicator color={colors.textSecondary} />}
      {error && <WorkoutFailure error={error} isReading={isReading} onRetry={refresh} />}
      {loaded && !error && offered.length === 0 && (
        <Note
          text={t(
            loaded.workouts.length > 0
              ? 'health.workouts.allImported'
              : 'health.workouts.noneForDay',
          )}
          detail={
            loaded.workouts.length > 0
              ? undefined
              : t('health.workouts.linkHistoryHint', { store: healthSourceName })
          }
        />
      )}
      {offered.map((workout) => (
        <WorkoutRow key={workout.id} workout={workout} onPress={() => setPicked(workout)} />
      ))}
      {picked && (
        <WorkoutConfirmationModal
          visible
          workout={picked}
          entryId={props.entryId}
          sortOrder={props.currentSortOrder}
          athleteBirthDate={athleteBirthDate}
          hrZoneSettings={hrZoneSettings}
          existingActivities={notImportedHere(
            props.existingActivities ?? [],
            loaded?.workouts ?? [],
          )}
          onConfirm={(activity) => {
            setPicked(null);
            props.onImport(activity);
          }}
          onDismiss={() => setPicked(null)}
          onClose={() => setPicked(null)}
        />
      )}
    </View>
  );
}

function WorkoutRow({ workout, onPress }: { workout: HealthWorkout; onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { duration, distance, calories, sourceName } = workout;
  const name = workoutName(t, workout);
  const figures = [
    `${formatClock(localStartOf(workout))} · ${formatTotalDuration(duration)}`,
    distance !== null && formatWorkoutDistance(distance, 1),
    calories !== null && `${calories} kcal`,
  ].filter(Boolean);
  return (
    <Pressable
      role="button"
      aria-label={t('common.labelled', { label: t('health.workouts.import'), value: name })}
      onPress={onPress}
      style={styles.workout}
    >
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.note}>{figures.join(' · ')}</Text>
        <Text numberOfLines={1} style={styles.note}>
          {sourceName}
        </Text>
      </View>
      <PlusIcon size={22} color={colors.textAccent} />
    </Pressable>
  );
}

function Note({ text, detail }: { text: string; detail?: string }) {
  const styles = useStyles();
  return (
    <View style={styles.empty}>
      <Text style={styles.text}>{text}</Text>
      {detail && <Text style={styles.note}>{detail}</Text>}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: { ...typography.body, flex: 1, color: colors.text },
    button: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      marginVertical: -spacing.sm,
      marginRight: -spacing.sm,
    },
    workout: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      padding: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    texts: { flex: 1, gap: 2 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    empty: { gap: spacing.sm },
    text: { ...typography.body, color: colors.text },
    note: { ...typography.caption, color: colors.textSecondary },
  }),
);
