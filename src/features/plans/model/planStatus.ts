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

type SomePlan = Pick<TrainingPlan, 'id' | 'athlete_id' | 'status' | 'is_template'>;

export function availableStatusActions({
  status,
  is_template,
}: Pick<SomePlan, 'status' | 'is_template'>): readonly PlanStatus[] {
  // A newer version may have written a status that is unknown here.
  return is_template ? [] : (moves[status] ?? []);
}

/**
 * What changes with a plan's status. Whoever archives a plan that ended long ago doesn't move its end: until then its
 * sessions were due.
 */
export function withStatus(
  plan: Pick<TrainingPlan, 'status' | 'ended_at' | 'pauses' | 'created_at' | 'updated_at'>,
  status: PlanStatus,
  time: string,
): Pick<TrainingPlan, 'status' | 'ended_at' | 'pauses' | 'updated_at'> {
  const ends: Partial<Record<PlanStatus, string>> = { active: time, draft: plan.created_at };
  const end = ends[plan.status] ?? plan.ended_at ?? plan.updated_at ?? time;
  if (status !== 'active') return { status, ended_at: end, updated_at: time };
  const pauses = [...(plan.pauses ?? []), { from: end, until: time }];
  return { status, ended_at: null, pauses, updated_at: time };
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

/** An athlete has one active plan: these give way to the next. */
export function plansToDeactivateForAttach<Plan extends SomePlan>(
  plans: readonly Plan[],
  athleteId: string,
): Plan[] {
  return plans.filter(
    ({ athlete_id, status, is_template }) =>
      athlete_id === athleteId && status === 'active' && !is_template,
  );
}

/** The ids of those that give way when the plan becomes active. */
export function plansToArchiveOnActivate(plan: SomePlan, plans: readonly SomePlan[]): string[] {
  if (!plan.athlete_id) return [];
  return plansToDeactivateForAttach(plans, plan.athlete_id)
    .map(({ id }) => id)
    .filter((id) => id !== plan.id);
}
