import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { formatWeekdayDate } from '@/shared/dateFormat';
import { getDaysOfWeek } from '@/shared/weeks';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { PlannedSessionRows, type SessionOfDay, usePlannedDays } from './PlannedSessionRows';

interface Props {
  athleteId: string;
  /** Of the week that is shown. */
  day: string;
  onOpen: (session: SessionOfDay) => void;
  onMove: (session: SessionOfDay) => void;
}

/** What is planned in the user's week. */
export function WeekAgenda({ athleteId, day, onOpen, onMove }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const today = useToday();
  const weekStart = useStore((state) => state.user?.week_start_day);
  const days = useMemo(() => getDaysOfWeek(day, weekStart), [day, weekStart]);
  return (
    <View style={styles.week}>
      {usePlannedDays(athleteId, days).map((planned) => {
        const isToday = planned.day === today;
        return (
          <View key={planned.day} style={styles.day}>
            <View style={styles.heading}>
              <Text
                role="heading"
                aria-level={2}
                style={[styles.date, isToday && styles.todayDate]}
              >
                {formatWeekdayDate(planned.day)}
              </Text>
              {isToday && (
                <Text style={[styles.date, styles.today]}>{t('trainingPlans.progress.today')}</Text>
              )}
            </View>
            {planned.sessions.length === 0 && (
              <Text style={styles.rest}>{t('trainingPlans.restDay')}</Text>
            )}
            <PlannedSessionRows {...{ planned, onOpen, onMove }} />
          </View>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    week: { gap: spacing.lg },
    day: { gap: spacing.sm },
    heading: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    date: { ...typography.label, fontSize: 13, color: colors.textSecondary },
    todayDate: { color: colors.textAccent },
    today: {
      paddingHorizontal: spacing.sm,
      paddingVertical: 2,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
      color: colors.textDark,
    },
    rest: { ...typography.body, fontStyle: 'italic', color: colors.textSecondary },
  }),
);
