import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { formatDate } from '@/shared/dateFormat';
import { formatPercent } from '@/shared/formatNumber';
import { Card } from '@/ui/components/Card';
import { TintedBadge } from '@/ui/components/TintedBadge';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ProgressTrack } from '../components/ProgressTrack';
import type { TrainingPlan } from '../model/trainingPlan';
import { usePlanProgress } from '../progress/usePlanProgress';
import { StatusPill } from './StatusPill';

/** What the plan is, for whom, and how far it has come. */
export function PlanOverview({ plan }: { plan: TrainingPlan }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { name, type, start_date, end_date, goals } = plan;
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', plan.athlete_id)[0]);
  return (
    <Card isWide>
      <View style={styles.badges}>
        <StatusPill plan={plan} />
        <TintedBadge text={t(`trainingPlans.types.${type}`, { defaultValue: type })} />
      </View>
      <View style={styles.facts}>
        <Text style={styles.name}>{name}</Text>
        {athlete && <Text style={styles.text}>{athleteName(athlete)}</Text>}
        {start_date && (
          <View style={styles.dates}>
            <CalendarIcon size={16} color={colors.textSecondary} />
            <Text style={styles.quiet}>
              {[start_date, end_date].filter(Boolean).map(formatDate).join(' - ')}
            </Text>
          </View>
        )}
      </View>
      <Progress plan={plan} />
      {goals && goals.length > 0 && (
        <View style={styles.facts}>
          <Text style={styles.heading}>{t('trainingPlans.goals')}</Text>
          {goals.map((goal, index) => (
            <Text key={index} style={styles.text}>{`- ${goal}`}</Text>
          ))}
        </View>
      )}
    </Card>
  );
}

function Progress({ plan }: { plan: TrainingPlan }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const progress = usePlanProgress(plan);
  if (!progress) return null;
  const { percentage, completed, partial, skipped, remaining } = progress;
  const parts = [
    { color: colors.success, text: t('trainingPlans.progress.completed', { count: completed }) },
    partial > 0 && {
      color: colors.warning,
      text: t('trainingPlans.progress.partialCount', { count: partial }),
    },
    skipped > 0 && {
      color: colors.textSecondary,
      text: t('trainingPlans.progress.skipped', { count: skipped }),
    },
    {
      color: colors.surfaceLight,
      text: t('trainingPlans.progress.remaining', { count: remaining }),
    },
  ].filter((part) => part !== false);
  return (
    <View style={styles.progress}>
      <View style={styles.percentageLine}>
        <Text style={styles.heading}>{t('trainingPlans.progress.title')}</Text>
        <Text style={styles.percentage}>{formatPercent(percentage)}</Text>
      </View>
      <ProgressTrack percentage={percentage} />
      <View style={styles.parts}>
        {parts.map(({ color, text }) => (
          <View key={text} style={styles.part}>
            <View style={[styles.dot, { backgroundColor: color }]} />
            <Text style={styles.quiet}>{text}</Text>
          </View>
        ))}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badges: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.xs },
    facts: { gap: spacing.xs },
    name: { ...typography.h3, color: colors.text },
    text: { ...typography.body, color: colors.text },
    quiet: { flexShrink: 1, ...typography.caption, color: colors.textSecondary },
    dates: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    heading: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textSecondary,
    },
    progress: { gap: spacing.sm },
    percentageLine: {
      flexDirection: 'row',
      alignItems: 'baseline',
      justifyContent: 'space-between',
    },
    percentage: { ...typography.h2, fontVariant: ['tabular-nums'], color: colors.text },
    parts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.md, rowGap: spacing.xs },
    part: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
  }),
);
