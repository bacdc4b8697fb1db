import { useTranslation } from 'react-i18next';
import { useOptionalToast } from '@/ui/components/ToastProvider';
import { haptics } from '@/ui/haptics';
import { isTrainedStatus, type LoggedStatus } from './model/planCompletion';
import type { PlanCompletionResult } from './recordPlanCompletion';

/** Says what a log did. */
export function usePlanCompletionFeedback() {
  const { t } = useTranslation();
  const { showToast } = useOptionalToast();
  return ({ weekProgress }: PlanCompletionResult, status: LoggedStatus) => {
    if (!isTrainedStatus(status)) {
      haptics.light();
      showToast('info', t('trainingPlans.progress.sessionSkipped'));
      return;
    }
    haptics.success();
    const message = weekProgress
      ? t('trainingPlans.progress.weekProgress', { ...weekProgress })
      : t('trainingPlans.progress.sessionLogged');
    showToast('success', message);
  };
}

/** Says that a log was taken back. */
export function usePlanClearFeedback() {
  const { t } = useTranslation();
  const { showToast } = useOptionalToast();
  return () => {
    haptics.light();
    showToast('info', t('trainingPlans.sessionCompletion.cleared'));
  };
}
