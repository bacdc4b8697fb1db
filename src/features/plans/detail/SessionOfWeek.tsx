import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { formatTimeOfDay } from '@/shared/dateFormat';
import { plannedSessionDate } from '@/shared/days';
import { Pressable } from '@/ui/components/Pressable';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useTitleRoom } from '@/ui/hooks/useTitleRoom';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ComplianceDot } from '../compliance/ComplianceDot';
import { factsInWords, SessionFacts } from '../components/SessionFacts';
import { complianceLabelKey, getDaysLate, getSessionCompliance } from '../model/compliance';
import { planWeekdays } from '../model/planWeekdays';
import { sessionTitle } from '../model/sessionTypes';
import type { PlannedSession, TrainingPlan } from '../model/trainingPlan';
import { useSessionDay } from '../useSessionDay';

interface Props {
  plan: TrainingPlan;
  weekNumber: number;
  session: PlannedSession;
  onOpen: (session: PlannedSession) => void;
}

/** What is planned for a day, and on an athlete's plan how it went. */
export function SessionOfWeek({ plan, weekNumber, session, onOpen }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const today = useToday();
  const completion = useSeenState(
    (state) => rowsBy(state.planCompletions, 'planned_session_id', session.id)[0],
  );
  const { is_template, start_date } = plan;
  const { day_of_week, planned_time, description, coach_notes } = session;
  const day = start_date && plannedSessionDate(start_date, weekNumber, day_of_week);
  const compliance = getSessionCompliance(session, completion, useSessionDay(plan, day));
  const isToday = !is_template && day === today;
  const isDone = !is_template && completion?.status === 'completed';
  const daysLate = !is_template && day ? getDaysLate(day, completion) : null;
  const title = sessionTitle(t, session);
  const { letters } = useTitleRoom(title);
  const weekdayName = planWeekdays[day_of_week - 1];
  const weekday = weekdayName && t(`diary.weekdays.${weekdayName}`);
  const late = daysLate && t('trainingPlans.daysLate', { count: daysLate });
  const inWords = [
    title,
    t(complianceLabelKey(compliance)),
    late,
    weekday,
    formatTimeOfDay(planned_time),
    ...factsInWords(t, session),
    description,
    coach_notes,
  ]
    .filter(Boolean)
    .join(', ');
  return (
    <Pressable
      role={is_template ? undefined : 'button'}
      aria-label={is_template ? undefined : inWords}
      disabled={is_template}
      onPress={() => onOpen(session)}
      style={[styles.row, isToday && styles.today, isDone && styles.done]}
    >
      <View style={styles.when}>
        <Text style={styles.weekday}>{weekday}</Text>
        {planned_time ? <Text style={styles.quiet}>{formatTimeOfDay(planned_time)}</Text> : null}
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={[styles.title, letters, isDone && styles.doneTitle]}>
          {title}
        </Text>
        {description ? (
          <Text numberOfLines={2} style={styles.quiet}>
            {description}
          </Text>
        ) : null}
        {coach_notes ? (
          <Text numberOfLines={2} style={[styles.quiet, styles.notes]}>
            {t('common.labelled', { label: t('trainingPlans.coachNotes'), value: coach_notes })}
          </Text>
        ) : null}
        <SessionFacts session={session}>
          {late && <Text style={styles.late}>{late}</Text>}
        </SessionFacts>
      </View>
      {is_template ? (
        <View style={styles.ring} />
      ) : isToday && compliance === 'pending' ? (
        <Text style={styles.todayBadge}>{t('trainingPlans.progress.today')}</Text>
      ) : (
        <ComplianceDot status={compliance} />
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 56,
      padding: spacing.sm,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
    },
    today: { borderColor: colors.warning, backgroundColor: `${colors.warning}10` },
    done: { opacity: 0.7 },
    when: { alignItems: 'center', width: 44 },
    weekday: {
      ...typography.small,
      textTransform: 'uppercase',
      fontWeight: typography.weights.bold,
      color: colors.textSecondary,
    },
    texts: { flex: 1, gap: 4 },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    doneTitle: { textDecorationLine: 'line-through' },
    quiet: { ...typography.caption, color: colors.textSecondary },
    notes: { fontStyle: 'italic' },
    late: { ...typography.caption, color: colors.textWarning },
    ring: {
      width: 20,
      height: 20,
      borderWidth: 2,
      borderRadius: borderRadius.full,
      borderColor: colors.surfaceLight,
    },
    todayBadge: {
      overflow: 'hidden',
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      textTransform: 'uppercase',
      fontSize: 10,
      fontWeight: typography.weights.bold,
      color: colors.textDark,
      backgroundColor: colors.warning,
    },
  }),
);
