import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { isApiError } from '@/server/apiError';
import { confirm } from '@/shared/dialogs';
import { orTell } from '@/ui/orTell';
import { deletePlan } from '../deletePlan';

/** Whether the plan is gone; the user has read why when it isn't. `onStart` hears that the user is sure. */
export async function askToDeletePlan(planId: string, onStart: () => void): Promise<boolean> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('trainingPlans.deletePlan'),
    about: rowsBy(useStore.getState().trainingPlans, 'id', planId)[0]?.name,
    message: t('trainingPlans.deleteConfirm'),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  if (!isSure) return false;
  onStart();
  return orTell(
    '[TrainingPlanDetail] Delete error',
    (error) => t(isApiError(error) ? 'trainingPlans.deleteNotOwner' : 'common.deleteFailed'),
    () => deletePlan(planId),
  );
}
