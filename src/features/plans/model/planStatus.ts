import type { TextKey } from '@/i18n/textKey';
import type { PlanStatus, TrainingPlan } from './trainingPlan';

export const PLAN_STATUS_ACTION_KEYS: Record<PlanStatus, TextKey> = {
  draft: 'trainingPlans.statusActions.draft',
  active: 'trainingPlans.statusActions.active',
  paused: 'trainingPlans.statusActions.paused',
  completed: 'trainingPlans.statusActions.completed',
  archived: 'trainingPlans.statusActions.archived',
};

/** In the order in which they are offered. */
const moves: Record<PlanStatus, readonly PlanStatus[]> = {
  draft: ['active', 'archived'],
  active: ['paused', 'completed', 'archived'],
  paused: ['active', 'completed', 'archived'],
  completed: ['active', 'archived'],
  archived: ['active'],
};

type Plan = Pick<TrainingPlan, 'id' | 'athlete_id' | 'status' | 'is_template'>;

export function availableStatusActions({
  status,
  is_template,
}: Pick<Plan, 'status' | 'is_template'>): readonly PlanStatus[] {
  // A newer version may have written a status that is unknown here.
  return is_template ? [] : (moves[status] ?? []);
}

/** The text that says why the plan can't have the status; null when it can. */
export function statusViolationKey(
  { is_template, start_date }: Pick<TrainingPlan, 'is_template' | 'start_date'>,
  target: PlanStatus,
): TextKey | null {
  if (is_template) return 'trainingPlans.statusErrors.template';
  if (target === 'active' && !start_date) return 'trainingPlans.statusErrors.needsStartDate';
  return null;
}

/** An athlete has one active plan: the ids of those that give way when the plan becomes active. */
export function plansToArchiveOnActivate(plan: Plan, plans: readonly Plan[]): string[] {
  if (!plan.athlete_id) return [];
  return plans
    .filter(
      (each) =>
        each.id !== plan.id &&
        !each.is_template &&
        each.athlete_id === plan.athlete_id &&
        each.status === 'active',
    )
    .map(({ id }) => id);
}
