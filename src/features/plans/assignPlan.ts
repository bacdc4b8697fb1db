import { appendRecord } from '@/data/storage/recordChanges';
import { RecordGone } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import type { User } from '@/features/account/model/user';
import { buildAttachedPlan } from './model/buildAttachedPlan';
import { plansToDeactivateForAttach } from './model/planStatus';
import { setPlanStatus } from './setPlanStatus';

export interface PlanAssignment {
  athleteId: string;
  /** The plan begins with the week of this day. */
  startDate: string;
}

/** Gives each athlete a copy of the plan in place of their active ones: all of them, or nobody. */
export function assignPlan(
  planId: string,
  assignments: readonly PlanAssignment[],
  user: Pick<User, 'id' | 'week_start_day'>,
): Promise<void> {
  return storage.change(async (draft) => {
    const plans = await draft.rows('trainingPlans');
    const template = plans.find(({ id }) => id === planId);
    if (!template) throw new RecordGone();
    for (const { athleteId, startDate } of assignments) {
      for (const { id } of plansToDeactivateForAttach(plans, athleteId)) {
        await setPlanStatus(draft, id, 'archived');
      }
      const plan = buildAttachedPlan(template, athleteId, startDate, user.week_start_day);
      await appendRecord(draft, 'trainingPlans', { ...plan, user_id: user.id });
    }
  });
}
