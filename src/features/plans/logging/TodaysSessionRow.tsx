import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useAthleteById } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import { formatTimeOfDay } from '@/shared/dateFormat';
import { CardStrip } from '@/ui/components/CardStrip';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useTitleRoom } from '@/ui/hooks/useTitleRoom';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { SwipeableRow } from '@/ui/swipe/SwipeableRow';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, readableOn, spacing, successFill, typography } from '@/ui/theme/tokens';
import { SessionTypeIcon } from '../components/SessionTypeIcon';
import {
  getSessionCategoryColor,
  getSessionCategoryColorLight,
  sessionTitle,
} from '../model/sessionTypes';
import type { PlannedToday } from '../model/todaysSessions';
import { usePlanRights } from '../planRights';

interface Props extends PlannedToday {
  namesAthlete: boolean;
  embedded: boolean;
  onOpen: (isLogging: boolean) => void;
}

/**
 * One session of today. "Done" stands behind a swipe, and in the ring before the title: the home screen's
 * round button lies over the end of a row.
 */
export function TodaysSessionRow({ plan, session, namesAthlete, embedded, onOpen }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { canLog } = usePlanRights(plan);
  const athlete = useAthleteById(plan.athlete_id ?? '');
  // One that was skipped or partly done may still be made up for, and looks as before.
  const isDone = useStore(
    (state) => state.getCompletionForSession(session.id)?.status === 'completed',
  );
  const { session_type: type, duration_minutes: minutes, planned_time } = session;
  const title = sessionTitle(t, session);
  const { isTight, letters } = useTitleRoom(title);
  const detail = [
    minutes && `${minutes} ${t('trainingPlans.sessionDetail.minutes')}`,
    namesAthlete && athlete && `${athlete.firstname} ${athlete.lastname}`.trim(),
  ]
    .filter(Boolean)
    .join(' • ');
  const line = [!isDone && formatTimeOfDay(planned_time), detail].filter(Boolean).join(' • ');
  const done = t('trainingPlans.sessionCompletion.markDone');
  const spokenDone = t('common.labelled', { label: done, value: title });
  const markDone = () => onOpen(true);
  const canFinish = canLog && !isDone;
  return (
    <SwipeableRow
      areOffered
      enabled={canFinish}
      rightActions={[
        {
          key: 'done',
          label: done,
          accessibilityLabel: spokenDone,
          onPress: markDone,
          backgroundColor: successFill,
          textColor: colors.textDark,
          haptic: 'medium',
        },
      ]}
    >
      <Pressable
        role="button"
        aria-label={[title, detail, isDone && t('trainingPlans.dayStatus.completed')]
          .filter(Boolean)
          .join(', ')}
        onPress={() => {
          haptics.light();
          onOpen(false);
        }}
        style={[styles.row, embedded && styles.embedded]}
      >
        <CardStrip color={getSessionCategoryColor(type)} />
        {isDone && (
          <View style={[styles.ring, styles.done]}>
            <CheckIcon size={18} color={colors.textDark} />
          </View>
        )}
        {canFinish && <View style={styles.ringRoom} />}
        <View style={[styles.content, isDone && styles.faded]}>
          <View style={styles.texts}>
            <Text
              numberOfLines={2}
              android_hyphenationFrequency="full"
              style={[styles.title, letters, isDone && styles.struck]}
            >
              {title}
            </Text>
            {line ? <Text style={styles.detail}>{line}</Text> : null}
          </View>
          {!isTight && (
            <View style={[styles.tile, { backgroundColor: getSessionCategoryColorLight(type) }]}>
              <SessionTypeIcon type={type} title={session.title} />
            </View>
          )}
        </View>
      </Pressable>
      {canFinish && (
        <Pressable role="button" aria-label={spokenDone} onPress={markDone} style={styles.finish}>
          <View style={styles.ring}>
            <CheckIcon size={18} color={colors.textSecondary} />
          </View>
        </Pressable>
      )}
    </SwipeableRow>
  );
}

const RING = 32;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 64,
      paddingRight: 12,
      paddingLeft: spacing.md,
      paddingVertical: spacing.sm,
      overflow: 'hidden',
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    embedded: { backgroundColor: colors.surfaceLight },
    content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12 },
    faded: { opacity: 0.6 },
    tile: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 36,
      height: 36,
      borderRadius: borderRadius.md,
    },
    texts: { flex: 1 },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    struck: { textDecorationLine: 'line-through', color: colors.textSecondary },
    detail: { ...typography.caption, color: readableOn(colors.surfaceLight, colors.textSecondary) },
    ring: {
      alignItems: 'center',
      justifyContent: 'center',
      width: RING,
      height: RING,
      borderWidth: 2,
      borderRadius: borderRadius.full,
      borderColor: colors.textSecondary,
    },
    done: { borderColor: successFill, backgroundColor: successFill },
    ringRoom: { width: RING },
    // Beside the row for browsers, which forbid a button within a button.
    finish: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      left: 0,
      alignItems: 'center',
      justifyContent: 'center',
      width: RING + 2 * spacing.md,
    },
  }),
);
