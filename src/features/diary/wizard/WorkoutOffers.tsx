import IconChevronRight from '@tabler/icons-react-native/IconChevronRight';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useAthleteById } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { HealthSourceBadge } from '@/features/health/components/HealthSourceBadge';
import { HealthConsentPrompt } from '@/features/health/connect/HealthConsentPrompt';
import { useHealthConsentNeeded, useHealthOffered } from '@/features/health/connect/healthAccess';
import { ownHealthAthleteId } from '@/features/health/import/ownAthlete';
import { type HealthWorkout, healthSourceName } from '@/features/health/store/healthStoreTypes';
import { localStartOf } from '@/features/health/store/placeClock';
import { useOffersWorkouts } from '@/features/health/workouts/useOffersWorkouts';
import { useWorkoutsOfDay } from '@/features/health/workouts/useWorkoutsOfDay';
import { WorkoutFailure } from '@/features/health/workouts/WorkoutFailure';
import { notImportedHere, workoutsToOffer } from '@/features/health/workouts/workoutDuplicates';
import { getEffectiveMaxHR } from '@/features/trainingload/model/heartRateLimits';
import { ActionButton } from '@/ui/components/ActionButton';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { EnteredActivity } from '../model/enteredActivity';
import { importedIn, useAthleteActivities } from '../useAthleteActivities';
import { enteredFromWorkout } from './enteredFromWorkout';
import { WorkoutHistory } from './WorkoutHistory';
import { WorkoutRow } from './WorkoutRow';

/** The first ones of the day; more would push the types off the screen. */
const SHOWN = 3;

interface Props {
  athleteId: string;
  day: string;
  onPick: (activity: EnteredActivity, startedAt: Date) => void;
  onHide: () => void;
  /** The title leads to those of earlier days. */
  hasHistory?: boolean;
}

/** What the watch recorded on the entry's day, where it may go into this diary. */
export function WorkoutOffers(props: Props) {
  const isOffered = useHealthOffered();
  const isUnconnected = useHealthConsentNeeded();
  const isOwn = useStore(() => ownHealthAthleteId() === props.athleteId);
  const hasWorkouts = useOffersWorkouts(props.athleteId);
  const athlete = useAthleteById(props.athleteId);
  const [isAsked, setIsAsked] = useState(false);
  return (
    <>
      {isOwn && isOffered && isUnconnected && <ConnectOffer onPress={() => setIsAsked(true)} />}
      {hasWorkouts && athlete && <Offers {...props} athlete={athlete} />}
      {/* It stays for a moment to say that it worked. */}
      <HealthConsentPrompt visible={isAsked} onClose={() => setIsAsked(false)} />
    </>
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

function OffersTitle({ onPress }: { onPress?: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const title = t('diary.healthWorkouts.title');
  const content = (
    <>
      <Text
        role={onPress ? undefined : 'heading'}
        aria-level={onPress ? undefined : 2}
        style={styles.title}
      >
        {title}
      </Text>
      {/* The title names it. */}
      <HealthSourceBadge iconOnly source="health_connect" />
    </>
  );
  if (!onPress) return <View style={styles.titleRow}>{content}</View>;
  return (
    <Pressable role="button" aria-label={title} onPress={onPress} style={styles.titleRow}>
      {content}
      <IconChevronRight size={14} color={colors.textSecondary} />
    </Pressable>
  );
}

function Offers({ athlete, day, onPick, onHide, hasHistory }: Props & { athlete: Athlete }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [isHistoryOpen, setIsHistoryOpen] = useState(false);
  const activities = useAthleteActivities(athlete.id);
  const maxHR = getEffectiveMaxHR(athlete.birth_date, athlete.hr_zone_settings);
  const { loaded, isReading, refresh } = useWorkoutsOfDay(day, maxHR);
  const offered = workoutsToOffer(loaded?.workouts ?? [], importedIn(activities.all));
  const workouts = offered.slice(0, SHOWN);
  const compared = notImportedHere(activities.ofDay(day), loaded?.workouts ?? []);
  const isEmpty = loaded && !loaded.error && workouts.length === 0;
  const today = useToday();
  const noneThatDay = loaded?.workouts.length
    ? 'health.workouts.allImported'
    : 'health.workouts.noneForDay';
  const pick = (workout: HealthWorkout) => {
    haptics.selection();
    onPick(enteredFromWorkout(workout, athlete), localStartOf(workout));
  };
  return (
    <View style={styles.section}>
      <View style={styles.header}>
        <OffersTitle onPress={hasHistory ? () => setIsHistoryOpen(true) : undefined} />
        {(workouts.length > 0 || loaded?.error) && (
          <Pressable role="button" onPress={onHide} style={styles.hide}>
            <Text style={styles.hideText}>{t('common.hide')}</Text>
          </Pressable>
        )}
      </View>
      {!loaded && <ActivityIndicator color={colors.textSecondary} />}
      {loaded?.error && (
        <WorkoutFailure error={loaded.error} isReading={isReading} onRetry={refresh} />
      )}
      {isEmpty && (
        <Text style={styles.note}>
          {t(day === today ? 'diary.healthWorkouts.noWorkouts' : noneThatDay)}
        </Text>
      )}
      {hasHistory && isEmpty && (
        <Text testID="quick-health-history-hint" style={styles.note}>
          {t('health.workouts.linkHistoryHint', { store: healthSourceName })}
        </Text>
      )}
      {workouts.map((workout) => (
        <WorkoutRow
          key={workout.id}
          workout={workout}
          comparedWith={compared}
          onPress={() => pick(workout)}
        />
      ))}
      {isHistoryOpen && (
        <WorkoutHistory
          activities={activities}
          onPick={(workout) => {
            setIsHistoryOpen(false);
            pick(workout);
          }}
          onClose={() => setIsHistoryOpen(false)}
        />
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: spacing.sm },
    header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    titleRow: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      flexShrink: 1,
      minHeight: 44,
    },
    title: { ...typography.caption, color: colors.textSecondary },
    hide: { justifyContent: 'center', minHeight: 44, paddingHorizontal: spacing.sm },
    hideText: { ...typography.caption, color: colors.textAccent },
    note: { ...typography.caption, color: colors.textSecondary },
  }),
);
