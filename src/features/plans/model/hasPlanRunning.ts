import type { TrainingPlan } from './trainingPlan';

/** Whether the athlete has an active plan, or one of any status whose dates hold the day. */
export function hasPlanRunning(
  plans: readonly TrainingPlan[],
  athleteId: string,
  day: string,
): boolean {
  return plans.some(
    ({ athlete_id, is_template, status, start_date, end_date }) =>
      athlete_id === athleteId &&
      !is_template &&
      (status === 'active' ||
        Boolean(start_date && end_date && start_date <= day && day <= end_date)),
  );
}
