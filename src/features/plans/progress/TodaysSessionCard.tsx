import IconBan from '@tabler/icons-react-native/IconBan';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { Pressable } from '@/ui/components/Pressable';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { SessionTypeIcon } from '../components/SessionTypeIcon';
import { plannedEffortKey } from '../model/intensityLevel';
import { sessionTitle } from '../model/sessionTypes';
import type { PlannedSession } from '../model/trainingPlan';

interface Props {
  session: PlannedSession;
  /** Without it the user can only read. */
  onLog?: () => void;
  onOpenEntry: (entryId: string) => void;
}

/** A press logs an open session, and shows the diary entry of one that is done or skipped. */
export function TodaysSessionCard({ session, onLog, onOpenEntry }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const completion = useSeenState(
    (state) => rowsBy(state.planCompletions, 'planned_session_id', session.id)[0],
  );
  const entryId = useSeenState(
    (state) => rowsBy(state.diaryEntries, 'id', completion?.diary_entry_id)[0]?.id,
  );
  const isDone = completion?.status === 'completed';
  const isSkipped = completion?.status === 'skipped';
  const isOpen = !isDone && !isSkipped;
  const onPress = isOpen ? onLog : entryId && (() => onOpenEntry(entryId));
  const { duration_minutes: minutes, intensity } = session;
  const details = [
    completion?.status === 'partial' && t('trainingPlans.progress.partial'),
    minutes && `${minutes} ${t('trainingPlans.sessionDetail.minutes')}`,
    intensity && t(plannedEffortKey(intensity)),
  ].filter(Boolean);
  return (
    <Pressable
      role={onPress ? 'button' : undefined}
      disabled={!onPress}
      onPress={onPress || undefined}
      style={({ pressed }) => [
        styles.card,
        isDone && styles.done,
        isSkipped && styles.skipped,
        pressed && styles.pressed,
      ]}
    >
      <SessionTypeIcon
        title={session.title}
        type={session.session_type}
        size={24}
        color={isDone ? colors.success : isSkipped ? colors.textSecondary : undefined}
      />
      <View style={styles.texts}>
        <Text style={[styles.title, !isOpen && styles.closedTitle]}>
          {sessionTitle(t, session)}
        </Text>
        {details.length > 0 && <Text style={styles.detail}>{details.join(' • ')}</Text>}
      </View>
      {isOpen && onLog && (
        <View
          role="img"
          aria-label={t('trainingPlans.sessionDetail.logSession')}
          style={[styles.mark, styles.logMark]}
        >
          <CheckIcon size={22} color={colors.textDark} />
        </View>
      )}
      {isDone && (
        <View
          role="img"
          aria-label={t('trainingPlans.dayStatus.completed')}
          style={[styles.mark, styles.doneMark]}
        >
          <CheckIcon size={20} color={colors.success} />
        </View>
      )}
      {isSkipped && (
        <View role="img" aria-label={t('trainingPlans.dayStatus.skipped')} style={styles.mark}>
          <IconBan size={20} color={colors.textSecondary} />
        </View>
      )}
      {!isOpen && entryId && <ChevronRightIcon size={20} color={colors.textSecondary} />}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 72,
      padding: 12,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    done: { backgroundColor: colors.successLight },
    skipped: { opacity: 0.6 },
    pressed: { opacity: 0.7 },
    texts: { flex: 1 },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    closedTitle: { textDecorationLine: 'line-through', color: colors.textSecondary },
    detail: { ...typography.caption, color: colors.textSecondary },
    mark: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.full,
    },
    logMark: { backgroundColor: colors.primary },
    doneMark: { backgroundColor: `${colors.success}20` },
  }),
);
