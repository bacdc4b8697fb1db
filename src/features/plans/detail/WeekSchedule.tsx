import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { PlannedSession, TrainingPlan, TrainingWeek } from '../model/trainingPlan';
import { SessionOfWeek } from './SessionOfWeek';

interface Props {
  plan: TrainingPlan;
  week: TrainingWeek;
  onOpenSession?: (session: PlannedSession) => void;
}

/** What a week asks for, day by day. */
export function WeekSchedule({ plan, week, onOpenSession }: Props) {
  const styles = useStyles();
  const { focus, notes, plannedSessions = [] } = week;
  const sessions = [...plannedSessions].sort(
    (a, b) => a.day_of_week - b.day_of_week || (a.sort_order ?? 0) - (b.sort_order ?? 0),
  );
  return (
    <View style={styles.body}>
      {focus ? <Text style={styles.focus}>{focus}</Text> : null}
      {sessions.map((session) => (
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
