import { builtInTemplates } from '../model/builtInTemplates';
import type { TrainingPlan } from '../model/trainingPlan';
import type { PlanValues } from '../savePlan';
import { createEmptyWeek, type PlanWeekForm, weekToForm } from './planForms';

/** What the editor holds of a plan. */
export interface PlanFields extends Pick<TrainingPlan, 'type' | 'athlete_id' | 'start_date'> {
  name: string;
  description: string;
  weeks: readonly PlanWeekForm[];
  /** The weeks as they came into the editor. */
  shownWeeks: readonly PlanWeekForm[];
}

/** A new plan may begin as one of the app's own templates, whose weeks are empty. */
export function planFieldsOf(plan: TrainingPlan | undefined, templateId?: string): PlanFields {
  const template = builtInTemplates.find(({ id }) => id === templateId);
  const { name, description, type } = plan ?? template ?? {};
  const shownWeeks = (plan?.weeks ?? []).map(weekToForm);
  const emptyWeeks = Array.from({ length: template?.duration_weeks ?? 0 }, createEmptyWeek);
  return {
    name: name ?? '',
    description: description ?? '',
    type: type ?? 'custom',
    athlete_id: plan?.athlete_id ?? null,
    start_date: plan?.start_date ?? null,
    weeks: plan ? shownWeeks : emptyWeeks,
    shownWeeks,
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
