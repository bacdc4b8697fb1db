import IconPlayerPlay from '@tabler/icons-react-native/IconPlayerPlay';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { CardStrip } from '@/ui/components/CardStrip';
import { Pressable } from '@/ui/components/Pressable';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, readableOn, spacing, typography } from '@/ui/theme/tokens';
import { SessionTypeIcon } from '../components/SessionTypeIcon';
import { plannedSessionsOn } from '../model/activePlan';
import { sessionTitle } from '../model/sessionTypes';
import type { PlannedSession, TrainingPlan } from '../model/trainingPlan';
import { PlanProgressBar } from './PlanProgressBar';
import { planPosition } from './planPosition';
import { usePlanProgress } from './usePlanProgress';

/** The plan that an athlete follows, with what it asks for today. */
export function ActivePlanCard({ plan, onPress }: { plan: TrainingPlan; onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const today = useToday();
  const progress = usePlanProgress(plan);
  const { week } = planPosition(plan, today);
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <CardStrip color={colors.primary} />
      <View style={styles.header}>
        <View style={styles.tile}>
          <CalendarIcon size={22} color={colors.textAccent} />
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.name}>
            {plan.name}
          </Text>
          <Text style={styles.detail}>
            {`${t('trainingPlans.week')} ${week} / ${plan.weeks?.length ?? 0}`}
          </Text>
        </View>
        <ChevronRightIcon size={20} color={colors.textSecondary} />
      </View>
      {progress && <PlanProgressBar percentage={progress.percentage} />}
      <Today sessions={plannedSessionsOn(plan, today)} />
      <View style={styles.footer}>
        <IconPlayerPlay size={16} color={colors.textAccent} />
        <Text style={styles.more}>{t('trainingPlans.progress.viewProgress')}</Text>
      </View>
    </Pressable>
  );
}

const SHOWN = 2;

function Today({ sessions }: { sessions: PlannedSession[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (sessions.length === 0) return null;
  return (
    <View style={styles.today}>
      <Text style={styles.label}>{t('trainingPlans.progress.today')}</Text>
      <View style={styles.chips}>
        {sessions.slice(0, SHOWN).map((session) => (
          <SessionChip key={session.id} session={session} />
        ))}
        {sessions.length > SHOWN && (
          <Text style={styles.detail}>{`+${sessions.length - SHOWN} ${t('common.more')}`}</Text>
        )}
      </View>
    </View>
  );
}

function SessionChip({ session }: { session: PlannedSession }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const isDone = useSeenState(
    (state) =>
      rowsBy(state.planCompletions, 'planned_session_id', session.id)[0]?.status === 'completed',
  );
  return (
    <View style={[styles.chip, isDone && styles.doneChip]}>
      {isDone ? (
        <CheckIcon size={14} color={colors.success} />
      ) : (
        <SessionTypeIcon type={session.session_type} title={session.title} size={14} />
      )}
      <Text numberOfLines={1} style={[styles.title, isDone && styles.doneTitle]}>
        {sessionTitle(t, session)}
      </Text>
      {session.duration_minutes ? (
        <Text style={styles.minutes}>{`${session.duration_minutes}m`}</Text>
      ) : null}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: 12,
      padding: spacing.md,
      overflow: 'hidden',
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    pressed: { opacity: 0.7 },
    header: { flexDirection: 'row', alignItems: 'center', gap: 12 },
    tile: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 40,
      height: 40,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primaryLight,
    },
    texts: { flex: 1 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
    today: { gap: spacing.sm },
    label: { ...typography.label, color: colors.textSecondary },
    chips: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      maxWidth: '100%',
      minHeight: 28,
      paddingHorizontal: 10,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    doneChip: { backgroundColor: `${colors.success}20` },
    title: { flexShrink: 1, ...typography.caption, color: colors.text },
    doneTitle: { textDecorationLine: 'line-through', color: colors.textSecondary },
    footer: { flexDirection: 'row', justifyContent: 'flex-end', alignItems: 'center', gap: 6 },
    more: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
    minutes: { ...typography.small, color: readableOn(colors.surfaceLight, colors.textSecondary) },
  }),
);
