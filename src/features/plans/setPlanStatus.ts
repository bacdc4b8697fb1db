import type { Draft } from '@/data/storage/draft';
import { now, patchRecord } from '@/data/storage/recordChanges';
import { RecordGone } from '@/data/storage/recordEdit';
import { withStatus } from './model/planStatus';
import type { PlanStatus } from './model/trainingPlan';

/** In one step with what else changes. */
export async function setPlanStatus(draft: Draft, id: string, status: PlanStatus): Promise<void> {
  const plan = (await draft.rows('trainingPlans')).find((each) => each.id === id);
  if (!plan) throw new RecordGone();
  await patchRecord(draft, 'trainingPlans', id, withStatus(plan, status, now()));
}
