import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { isApiError } from '@/server/apiError';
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
  const [isBusy, setIsBusy] = useState(false);
  // Two quick taps see the same `isBusy`.
  const isRunning = useRef(false);
  const refuse = (message: string) => showDialog({ title: t('common.error'), message });

  const change = async (status: PlanStatus) => {
    const violation = statusViolationKey(plan, status);
    if (violation) return refuse(t(violation));
    if (isRunning.current) return;
    isRunning.current = true;
    setIsBusy(true);
    try {
      await changePlanStatus(plan.id, status);
    } catch (error) {
      logger.error('[TrainingPlanDetail] Status change failed', error);
      refuse(t(`trainingPlans.statusErrors.${isApiError(error) ? 'rejected' : 'failed'}`));
    } finally {
      isRunning.current = false;
      setIsBusy(false);
    }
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
