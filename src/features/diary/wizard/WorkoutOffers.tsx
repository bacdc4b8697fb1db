import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { formatTotalDuration } from '@/app/shared/durations';
import { useAthleteById } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import { HealthConsentPrompt } from '@/features/health/connect/HealthConsentPrompt';
import { useHealthConsentNeeded, useHealthOffered } from '@/features/health/connect/healthAccess';
import { ownHealthAthleteId } from '@/features/health/import/ownAthlete';
import { HealthSourceBadge } from '@/features/health/sources/HealthSourceBadge';
import type { HealthWorkout } from '@/features/health/store/healthStoreTypes';
import { useOffersWorkouts } from '@/features/health/workouts/useOffersWorkouts';
import { useWorkoutsOfDay } from '@/features/health/workouts/useWorkoutsOfDay';
import { formatWorkoutDistance } from '@/features/health/workouts/workoutTexts';
import { mapWorkoutType } from '@/features/health/workouts/workoutType';
import { getEffectiveMaxHR } from '@/features/trainingload/model/heartRateLimits';
import { ActionButton } from '@/ui/components/ActionButton';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ActivityTypeBadge } from '../icons/ActivityTypeIcon';
import { useImportedWorkouts } from '../useImportedWorkouts';
import { enteredFromWorkout } from './enteredFromWorkout';
import type { DiaryWizard } from './useDiaryWizard';

/** The first ones of the day; more would push the types off the screen. */
const SHOWN = 3;

/** What the watch recorded on the entry's day, where it may go into this diary. */
export function WorkoutOffers({ wizard }: { wizard: DiaryWizard }) {
  const isOffered = useHealthOffered();
  const isUnconnected = useHealthConsentNeeded();
  const isOwn = useStore(() => ownHealthAthleteId() === wizard.athleteId);
  const hasWorkouts = useOffersWorkouts(wizard.athleteId);
  const [isAsked, setIsAsked] = useState(false);
  const { added, hidesWorkouts } = wizard.state;
  if (hidesWorkouts || added.length > 0) return null;
  return (
    <>
      {isOwn && isOffered && isUnconnected && <ConnectOffer onPress={() => setIsAsked(true)} />}
      {hasWorkouts && <Offers wizard={wizard} />}
      {/* It stays for a moment to say that it worked. */}
      <HealthConsentPrompt visible={isAsked} onClose={() => setIsAsked(false)} />
    </>
  );
}

function OffersTitle() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.titleRow}>
      <Text role="heading" style={styles.title}>
        {t('diary.healthWorkouts.title')}
      </Text>
      <HealthSourceBadge source="health_connect" />
    </View>
  );
}

function ConnectOffer({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.section}>
      <OffersTitle />
      <ActionButton
        look="choice"
        label={t('diary.healthWorkouts.tapToConnect')}
        onPress={onPress}
      />
    </View>
  );
}

function Offers({ wizard: { state, dispatch, athleteId } }: { wizard: DiaryWizard }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const athlete = useAthleteById(athleteId);
  const imported = useImportedWorkouts(athleteId);
  const maxHR = getEffectiveMaxHR(athlete?.birth_date, athlete?.hr_zone_settings);
  const { loaded } = useWorkoutsOfDay(state.answers.entryDate, maxHR);
  if (!athlete) return null;

  const workouts = (loaded?.workouts ?? []).filter(({ id }) => !imported.has(id)).slice(0, SHOWN);
  const pick = (workout: HealthWorkout) => {
    haptics.selection();
    dispatch({ type: 'prefill', activity: enteredFromWorkout(workout, athlete) });
  };
  return (
    <View style={styles.section}>
      <View style={styles.header}>
        <OffersTitle />
        {workouts.length > 0 && (
          <Pressable
            role="button"
            onPress={() => dispatch({ type: 'hideWorkouts' })}
            style={styles.hide}
          >
            <Text style={styles.hideText}>{t('common.hide')}</Text>
          </Pressable>
        )}
      </View>
      {!loaded && <ActivityIndicator color={colors.textSecondary} />}
      {loaded && workouts.length === 0 && (
        <Text style={styles.note}>{t('diary.healthWorkouts.noWorkouts')}</Text>
      )}
      {workouts.map((workout) => (
        <Pressable
          key={workout.id}
          role="button"
          onPress={() => pick(workout)}
          style={({ pressed }) => [styles.workout, pressed && styles.pressed]}
        >
          <ActivityTypeBadge type={mapWorkoutType(workout.type)} size={36} />
          <View style={styles.texts}>
            <Text numberOfLines={1} style={styles.name}>
              {workout.type}
            </Text>
            <Text style={styles.note}>
              {[
                workout.duration > 0 && formatTotalDuration(workout.duration),
                workout.distance && formatWorkoutDistance(workout.distance, 1),
              ]
                .filter(Boolean)
                .join(' · ')}
            </Text>
          </View>
        </Pressable>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: spacing.sm },
    header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    titleRow: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, flexShrink: 1 },
    title: { ...typography.caption, color: colors.textSecondary },
    hide: { justifyContent: 'center', minHeight: 44, paddingHorizontal: spacing.sm },
    hideText: { ...typography.caption, color: colors.textAccent },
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
  }),
);
