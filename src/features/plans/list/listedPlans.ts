import { searchFor } from '@/shared/search';
import type { TrainingPlan } from '../model/trainingPlan';

const compareNames = (a: TrainingPlan, b: TrainingPlan) => a.name.localeCompare(b.name);

/** All plans of an athlete, the one that starts last first; without an athlete the templates, by name. */
export function listedPlans(
  plans: readonly TrainingPlan[],
  athleteId: string | undefined,
): TrainingPlan[] {
  if (!athleteId) return plans.filter((plan) => plan.is_template).sort(compareNames);
  return plans
    .filter((plan) => !plan.is_template && plan.athlete_id === athleteId)
    .sort(
      (a, b) =>
        (b.start_date ?? '').localeCompare(a.start_date ?? '') ||
        (b.created_at ?? '').localeCompare(a.created_at ?? '') ||
        compareNames(a, b),
    );
}

export function searchPlans(plans: readonly TrainingPlan[], typed: string): TrainingPlan[] {
  const isWanted = searchFor(typed);
  return plans.filter((plan) => isWanted(plan.name));
}
