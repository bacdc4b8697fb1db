import type { PlannedSession } from './trainingPlan';

/** How many targets are to be shot at: those of both stances, else what is planned without a stance. */
export function plannedTargetCount({
  shooting_targets,
}: Pick<PlannedSession, 'shooting_targets'>): number {
  const { prone_count, standing_count, targets_count } = shooting_targets ?? {};
  return (prone_count ?? 0) + (standing_count ?? 0) || (targets_count ?? 0);
}
