import type { Draft } from '@/data/storage/draft';
import { RecordGone } from '@/data/storage/recordEdit';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { type SavedOn, serverFirst } from '@/server/serverFirst';
import { plansToArchiveOnActivate } from './model/planStatus';
import type { PlanStatus } from './model/trainingPlan';
import { setPlanStatus } from './setPlanStatus';

/**
 * An activated plan takes the place of the athlete's other active ones. Fails, and changes nothing,
 * when the server refuses.
 */
export function changePlanStatus(planId: string, status: PlanStatus): Promise<SavedOn> {
  const { trainingPlans, getPlanById } = useStore.getState();
  const plan = getPlanById(planId);
  const replaced = plan && status === 'active' ? plansToArchiveOnActivate(plan, trainingPlans) : [];
  return serverFirst({
    record: { type: 'training_plan', id: planId },
    others: replaced.map((id) => ({ type: 'training_plan', id })),
    write: (draft) => writeStatus(draft, planId, status),
    send: (_, options) => apiClient.setTrainingPlanStatus(planId, status, options),
    listed: (plans) => ({ training_plans: plans }),
    // Not to be seen there any more, or in a state that this one doesn't follow.
    refusals: [404, 409],
  });
}

async function writeStatus(draft: Draft, planId: string, status: PlanStatus): Promise<void> {
  const plans = await draft.rows('trainingPlans');
  const plan = plans.find(({ id }) => id === planId);
  if (!plan) throw new RecordGone();
  for (const id of status === 'active' ? plansToArchiveOnActivate(plan, plans) : []) {
    await setPlanStatus(draft, id, 'archived');
  }
  await setPlanStatus(draft, planId, status);
}
