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

/** Whether athletes still train by a copy of the template: changes of it don't reach them. */
export const isTemplateGiven = (
  plans: readonly TrainingPlan[],
  templateId: string,
  day: string,
): boolean =>
  plans.some(
    ({ source_template_id, status, end_date }) =>
      source_template_id === templateId && status === 'active' && (end_date ?? day) >= day,
  );
