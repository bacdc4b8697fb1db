import { plannedSessionsOn, weekOn } from './activePlan';
import type { PlannedSession, TrainingPlan } from './trainingPlan';

export interface PlannedToday {
  plan: TrainingPlan;
  session: PlannedSession;
}

/**
 * What all of these active plans have for the day, in their order; null when none of them has a week
 * then, so that nobody reads of a day of rest.
 */
export function todaysSessions(
  plans: readonly TrainingPlan[],
  today: string,
): PlannedToday[] | null {
  const running = plans.filter((plan) => plan.status === 'active' && weekOn(plan, today));
  if (running.length === 0) return null;
  return running
    .flatMap((plan) => plannedSessionsOn(plan, today).map((session) => ({ plan, session })))
    .sort((a, b) => (a.session.sort_order ?? 0) - (b.session.sort_order ?? 0));
}
