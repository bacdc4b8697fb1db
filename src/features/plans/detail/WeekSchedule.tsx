import IconTargetArrow from '@tabler/icons-react-native/IconTargetArrow';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { inOrderOfDays } from '../model/inOrderOfDays';
import type { PlannedSession, TrainingPlan, TrainingWeek } from '../model/trainingPlan';
import { formatWeekTargetsSummary } from '../model/weekTargets';
import { SessionOfWeek } from './SessionOfWeek';

interface Props {
  plan: TrainingPlan;
  week: TrainingWeek;
  onOpenSession: (session: PlannedSession) => void;
}

/** What a week asks for, day by day. */
export function WeekSchedule({ plan, week, onOpenSession }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { focus, targets, notes, plannedSessions = [] } = week;
  const summary = formatWeekTargetsSummary(targets, t);
  return (
    <View style={styles.body}>
      {focus ? <Text style={styles.focus}>{focus}</Text> : null}
      {summary && (
        <View style={styles.targets}>
          <IconTargetArrow size={16} color={colors.textSecondary} />
          <Text style={styles.quiet}>{summary}</Text>
        </View>
      )}
      {inOrderOfDays(plannedSessions, plan.start_date).map((session) => (
        <SessionOfWeek
          key={session.id}
          plan={plan}
          weekNumber={week.week_number}
          session={session}
          onOpen={onOpenSession}
        />
      ))}
      {notes ? <Text style={styles.notes}>{notes}</Text> : null}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    body: { gap: spacing.sm, paddingHorizontal: 12, paddingBottom: 12 },
    focus: { ...typography.body, fontStyle: 'italic', color: colors.text },
    targets: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    quiet: { flexShrink: 1, ...typography.caption, color: colors.textSecondary },
    notes: {
      paddingTop: spacing.sm,
      borderTopWidth: 1,
      borderColor: colors.border,
      ...typography.caption,
      fontStyle: 'italic',
      color: colors.textSecondary,
    },
  }),
);
