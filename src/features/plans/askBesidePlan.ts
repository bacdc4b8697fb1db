import { confirm } from '@/app/shared/dialogs';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { i18n } from '@/i18n';
import type { PlanAssignment } from './assignPlan';
import { hasPlanRunning } from './model/hasPlanRunning';

/** Whether the user wants these athletes to get a plan although some have one already. */
export async function askBesidePlan(assignments: readonly PlanAssignment[]): Promise<boolean> {
  const { athletes, trainingPlans } = useStore.getState();
  const names = assignments
    .filter(({ athleteId, startDate }) => hasPlanRunning(trainingPlans, athleteId, startDate))
    .map(({ athleteId }) => athleteName(rowsBy(athletes, 'id', athleteId)[0] ?? {}))
    .map((name) => name || i18n.t('common.unknown'));
  if (names.length === 0) return true;
  return confirm({
    title: i18n.t('trainingPlans.assign.conflictTitle'),
    message: i18n.t('trainingPlans.assign.conflictMessage', { names: names.join(', ') }),
    confirmText: i18n.t('trainingPlans.assign.attachAnyway'),
  });
}
