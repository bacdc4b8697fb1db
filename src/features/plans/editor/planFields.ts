import type { TrainingPlan } from '../model/trainingPlan';
import type { PlanValues } from '../savePlan';
import { type PlanWeekForm, weekToForm } from './planForms';

/** What the editor holds of a plan. */
export interface PlanFields extends Pick<TrainingPlan, 'type' | 'athlete_id' | 'start_date'> {
  name: string;
  description: string;
  weeks: readonly PlanWeekForm[];
  /** The weeks as they came into the editor. */
  shownWeeks: readonly PlanWeekForm[];
}

export function planFieldsOf(plan: TrainingPlan | undefined): PlanFields {
  const weeks = (plan?.weeks ?? []).map(weekToForm);
  return {
    name: plan?.name ?? '',
    description: plan?.description ?? '',
    type: plan?.type ?? 'custom',
    athlete_id: plan?.athlete_id ?? null,
    start_date: plan?.start_date ?? null,
    weeks,
    shownWeeks: weeks,
  };
}

export const planValuesOf = (fields: PlanFields): PlanValues => ({
  name: fields.name.trim(),
  description: fields.description.trim() || null,
  type: fields.type,
  athlete_id: fields.athlete_id,
  start_date: fields.start_date,
});

/** Of hundreds of sessions only which weeks are no longer as they were shown. */
export function unsavedIn({ weeks, shownWeeks, ...fields }: PlanFields): object {
  const shown = new Map(shownWeeks.map((week) => [week.id, week]));
  const isSame = (week: PlanWeekForm) => {
    const before = shown.get(week.id);
    return week === before || JSON.stringify(week) === JSON.stringify(before);
  };
  const isInOrder =
    weeks.length === shownWeeks.length &&
    weeks.every(({ id }, place) => id === shownWeeks[place]?.id);
  return { ...fields, isInOrder, changed: weeks.filter((week) => !isSame(week)).length };
}
