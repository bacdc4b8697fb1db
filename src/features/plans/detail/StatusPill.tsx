import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { ChevronDownIcon } from '@/ui/icons/arrowIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { PlanStatusBadge } from '../list/PlanStatusBadge';
import type { TrainingPlan } from '../model/trainingPlan';
import { usePlanRights } from '../planRights';
import { useStatusChoice } from './useStatusChoice';

/** The plan's status; whoever may log for the athlete changes it with a press. */
export function StatusPill({ plan }: { plan: TrainingPlan }) {
  const { t } = useTranslation();
  const colors = useColors();
  const { canLog } = usePlanRights(plan);
  const { isBusy, choose } = useStatusChoice(plan);
  const badge = <PlanStatusBadge status={plan.status} />;
  if (plan.is_template || !canLog) return badge;
  return (
    <Pressable
      role="button"
      aria-label={t('common.labelled', {
        label: t('trainingPlans.statusActions.title'),
        value: t(`trainingPlans.status.${plan.status}`, { defaultValue: plan.status }),
      })}
      aria-busy={isBusy}
      disabled={isBusy}
      onPress={choose}
      testID="plan-status-pill"
      style={styles.pill}
    >
      {badge}
      {isBusy ? (
        <ActivityIndicator size="small" color={colors.textSecondary} />
      ) : (
        <ChevronDownIcon size={16} color={colors.textSecondary} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // Higher than it looks, for a thumb.
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    minHeight: 48,
    marginVertical: -12,
    paddingRight: spacing.sm,
  },
});
