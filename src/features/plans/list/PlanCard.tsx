import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { formatDateShort, formatWeekRange } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { TintedBadge } from '@/ui/components/TintedBadge';
import { useToday } from '@/ui/hooks/useToday';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { weekOn } from '../model/activePlan';
import type { TrainingPlan } from '../model/trainingPlan';
import { PlanProgressBar } from '../progress/PlanProgressBar';
import { usePlanProgress } from '../progress/usePlanProgress';
import { PlanStatusBadge } from './PlanStatusBadge';

interface Props {
  plan: TrainingPlan;
  onPress: (planId: string) => void;
}

/** A plan in a list, with its dates and how far its athlete is. */
export const PlanCard = memo(function PlanCard({ plan, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { name, type, status, weeks = [] } = plan;
  const progress = usePlanProgress(plan);
  const week = useCurrentWeek(plan);
  const dates = useDateRange(plan);
  return (
    <Pressable
      role="button"
      onPress={() => onPress(plan.id)}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <View style={styles.badges}>
        <PlanStatusBadge status={status} />
        <TintedBadge text={t(`trainingPlans.types.${type}`, { defaultValue: type })} />
        {week && <TintedBadge text={`${t('trainingPlans.week')} ${week}/${weeks.length}`} />}
      </View>
      <Text numberOfLines={2} style={styles.name}>
        {name}
      </Text>
      {plan.is_template && plan.athlete_id && <AthleteOfTemplate athleteId={plan.athlete_id} />}
      <View style={styles.dates}>
        <CalendarIcon size={16} color={colors.textSecondary} />
        <Text style={styles.detail}>
          {[dates, t('trainingPlans.weekCount', { count: weeks.length })]
            .filter(Boolean)
            .join(' • ')}
        </Text>
      </View>
      {progress && <PlanProgressBar percentage={progress.percentage} />}
    </Pressable>
  );
});

function AthleteOfTemplate({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  return <Text style={styles.detail}>{athlete ? athleteName(athlete) : t('common.unknown')}</Text>;
}

/** Null unless the plan runs today. */
function useCurrentWeek(plan: TrainingPlan): number | undefined {
  const today = useToday();
  return plan.status === 'active' ? weekOn(plan, today)?.week_number : undefined;
}

function useDateRange({ start_date, end_date }: TrainingPlan): string | null {
  const { t } = useTranslation();
  if (!start_date) return null;
  return end_date
    ? formatWeekRange(start_date, end_date)
    : `${formatDateShort(start_date)} - ${t('trainingPlans.ongoing')}`;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      flex: 1,
      gap: spacing.sm,
      marginBottom: spacing.md,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    pressed: { opacity: 0.7 },
    badges: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    dates: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    detail: { flexShrink: 1, ...typography.caption, color: colors.textSecondary },
  }),
);
