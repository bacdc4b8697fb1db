import { useTranslation } from 'react-i18next';
import { isApiError } from '@/server/apiError';
import { showDialog, tellFailure } from '@/shared/dialogs';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { changePlanStatus } from '../changePlanStatus';
import {
  availableStatusActions,
  PLAN_STATUS_ACTION_KEYS,
  statusViolationKey,
} from '../model/planStatus';
import type { PlanStatus, TrainingPlan } from '../model/trainingPlan';

/** Asks for the plan's next status, and gives it to the plan. */
export function useStatusChoice(plan: TrainingPlan) {
  const { t } = useTranslation();
  const { isBusy, run } = useOneAtATime();

  const change = async (status: PlanStatus) => {
    const violation = statusViolationKey(plan, status);
    if (violation) return tellFailure(t(violation));
    await run(
      '[TrainingPlanDetail] Status change failed',
      (error) => t(`trainingPlans.statusErrors.${isApiError(error) ? 'rejected' : 'failed'}`),
      () => changePlanStatus(plan.id, status),
    );
  };

  const choose = () => {
    const actions = availableStatusActions(plan);
    if (actions.length === 0) return;
    const { status } = plan;
    const present = t(`trainingPlans.status.${status}`, { defaultValue: status });
    showDialog({
      title: t('trainingPlans.statusActions.title'),
      message: t('trainingPlans.statusActions.message', { status: present }),
      buttons: [
        ...actions.map((next) => ({
          text: t(PLAN_STATUS_ACTION_KEYS[next]),
          onPress: () => void change(next),
        })),
        { text: t('common.cancel'), style: 'cancel' },
      ],
    });
  };
  return { isBusy, choose };
}
