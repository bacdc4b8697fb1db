import IconBan from '@tabler/icons-react-native/IconBan';
import IconCircle from '@tabler/icons-react-native/IconCircle';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatPercent } from '@/shared/formatNumber';
import { Card } from '@/ui/components/Card';
import { useToday } from '@/ui/hooks/useToday';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import type { TrainingPlan } from '../model/trainingPlan';
import { CircularProgress } from './CircularProgress';
import { planPosition } from './planPosition';
import { usePlanProgress } from './usePlanProgress';

const counters = [
  { name: 'completed', label: 'trainingPlans.progress.completedLabel', Icon: CheckIcon },
  { name: 'skipped', label: 'trainingPlans.progress.skippedLabel', Icon: IconBan },
  { name: 'remaining', label: 'trainingPlans.progress.remainingLabel', Icon: IconCircle },
  { name: 'excused', label: 'trainingPlans.progress.excusedLabel', Icon: IconBan },
] as const;

/** Where the plan is today, and how much of it is done. */
export function ProgressCard({ plan }: { plan: TrainingPlan }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { week, day } = planPosition(plan, useToday());
  return (
    <Card isWide>
      <Text style={styles.title}>
        {[
          t('trainingPlans.progress.weekOf', { current: week, total: plan.weeks?.length ?? 0 }),
          t('trainingPlans.progress.dayOf', { current: day }),
        ].join(' • ')}
      </Text>
      <Figures plan={plan} />
    </Card>
  );
}

function Figures({ plan }: { plan: TrainingPlan }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const progress = usePlanProgress(plan);
  if (!progress) return null;
  const { percentage, completed, total } = progress;
  const shown = counters.filter(({ name }) => name !== 'excused' || progress.excused > 0);
  const ring = isTablet ? { size: 160, strokeWidth: 14 } : { size: 140, strokeWidth: 12 };
  return (
    <>
      <View style={styles.ring}>
        <CircularProgress progress={percentage} {...ring}>
          <Text style={styles.percentage}>{formatPercent(percentage)}</Text>
          <Text style={styles.detail}>{`${completed}/${total}`}</Text>
          <Text style={styles.detail}>{t('trainingPlans.sessions')}</Text>
        </CircularProgress>
      </View>
      <View style={styles.counters}>
        {shown.map(({ name, label, Icon }, index) => {
          const color = name === 'completed' ? colors.success : colors.textSecondary;
          return (
            <View key={name} style={[styles.counter, index > 0 && styles.divided]}>
              <View style={[styles.disc, { backgroundColor: `${color}20` }]}>
                <Icon size={16} color={color} />
              </View>
              <Text style={styles.count}>{progress[name]}</Text>
              <Text numberOfLines={1} style={[styles.detail, styles.label]}>
                {t(label)}
              </Text>
            </View>
          );
        })}
      </View>
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    title: {
      ...typography.body,
      textAlign: 'center',
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    ring: { alignItems: 'center' },
    percentage: { ...typography.h1, color: colors.text },
    detail: { ...typography.small, color: colors.textSecondary },
    label: { fontSize: 11 },
    counters: { flexDirection: 'row' },
    counter: { flex: 1, alignItems: 'center', gap: 2, paddingHorizontal: 1 },
    divided: { borderLeftWidth: 1, borderLeftColor: colors.border },
    disc: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 28,
      height: 28,
      borderRadius: borderRadius.full,
    },
    count: { ...typography.h3, color: colors.text },
  }),
);
