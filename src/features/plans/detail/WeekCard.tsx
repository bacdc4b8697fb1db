import { memo, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatWeekRange } from '@/shared/dateFormat';
import { addDays, parseDate, toDateString } from '@/shared/days';
import { Pressable } from '@/ui/components/Pressable';
import { ChevronDownIcon, ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ProgressTrack } from '../components/ProgressTrack';
import type { PlannedSession, TrainingPlan, TrainingWeek } from '../model/trainingPlan';
import { usePlanProgress } from '../progress/usePlanProgress';
import { intensityName, WeekIntensityBadge } from './WeekIntensityBadge';
import { WeekSchedule } from './WeekSchedule';

interface Props {
  plan: TrainingPlan;
  week: TrainingWeek;
  isCurrent: boolean;
  isOpen: boolean;
  onToggle: (weekId: string) => void;
  onOpenSession: (session: PlannedSession) => void;
}

/** A week of the plan, folded to its dates and how much of it is done. */
export const WeekCard = memo(function WeekCard(props: Props) {
  const { plan, week, isCurrent, isOpen, onToggle, onOpenSession } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const Chevron = isOpen ? ChevronDownIcon : ChevronRightIcon;
  const title = week.name || `${t('trainingPlans.week')} ${week.week_number}`;
  const dates = plan.start_date && datesOfWeek(plan.start_date, week.week_number);
  const planOfWeek = useMemo(() => ({ ...plan, weeks: [week] }), [plan, week]);
  const progress = usePlanProgress(planOfWeek);
  const done = progress && `${progress.completed}/${progress.total}`;
  return (
    <View style={[styles.card, isCurrent && styles.current]}>
      <Pressable
        role="button"
        aria-label={[
          title,
          isCurrent && t('trainingPlans.current'),
          dates,
          week.intensity && intensityName(t, week.intensity),
          done,
        ]
          .filter(Boolean)
          .join(', ')}
        aria-expanded={isOpen}
        onPress={() => onToggle(week.id)}
        style={styles.header}
      >
        <Text style={styles.number}>{week.week_number}</Text>
        <View style={styles.texts}>
          <View style={styles.titleLine}>
            <Text numberOfLines={2} style={[styles.title, /\S{14}/.test(title) && styles.longWord]}>
              {title}
            </Text>
            {isCurrent && <Text style={styles.badge}>{t('trainingPlans.current')}</Text>}
          </View>
          {dates && <Text style={styles.quiet}>{dates}</Text>}
        </View>
        <WeekIntensityBadge intensity={week.intensity} />
        {progress && (
          <View style={styles.progress}>
            <Text style={styles.count}>{done}</Text>
            <ProgressTrack percentage={progress.percentage} color={colors.success} />
          </View>
        )}
        <Chevron size={20} color={colors.textSecondary} />
      </Pressable>
      {isOpen && <WeekSchedule plan={plan} week={week} onOpenSession={onOpenSession} />}
    </View>
  );
});

function datesOfWeek(planStart: string, weekNumber: number): string {
  const first = addDays(parseDate(planStart), 7 * (weekNumber - 1));
  return formatWeekRange(toDateString(first), toDateString(addDays(first, 6)));
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      marginBottom: spacing.sm,
      borderWidth: 2,
      borderRadius: borderRadius.lg,
      borderColor: colors.surface,
      backgroundColor: colors.surface,
    },
    current: { borderColor: colors.primary },
    header: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 64,
      paddingHorizontal: 12,
      paddingVertical: spacing.sm,
    },
    number: {
      minWidth: 32,
      paddingHorizontal: 4,
      borderRadius: borderRadius.full,
      ...typography.caption,
      lineHeight: 32,
      textAlign: 'center',
      fontWeight: typography.weights.bold,
      color: colors.text,
      backgroundColor: colors.surfaceLight,
    },
    texts: { flex: 1, gap: 2 },
    titleLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.xs },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    // A phone would break it where the line ends.
    longWord: { fontSize: 14 },
    badge: {
      overflow: 'hidden',
      paddingHorizontal: 6,
      paddingVertical: 1,
      borderRadius: borderRadius.sm,
      textTransform: 'uppercase',
      fontSize: 10,
      fontWeight: typography.weights.bold,
      color: colors.textDark,
      backgroundColor: colors.primary,
    },
    quiet: { ...typography.caption, color: colors.textSecondary },
    progress: { width: 44, gap: 4 },
    count: {
      ...typography.caption,
      textAlign: 'center',
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
  }),
);
