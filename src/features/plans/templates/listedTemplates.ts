import { searchFor } from '@/shared/search';
import { builtInTemplates } from '../model/builtInTemplates';
import type { PlanType, TrainingPlan } from '../model/trainingPlan';

export interface TemplateEntry {
  id: string;
  name: string;
  description?: string | null;
  type: PlanType;
  duration_weeks: number;
  /** Comes with the app, without a plan behind it. */
  isBuiltIn: boolean;
  is_public?: boolean;
}

/** Those of the app, then the saved ones. */
export function listedTemplates(plans: readonly TrainingPlan[]): TemplateEntry[] {
  return [
    ...builtInTemplates.map((template) => ({ ...template, isBuiltIn: true, is_public: true })),
    ...plans
      .filter((plan) => plan.is_template)
      .map(({ id, name, description, type, is_public, weeks = [] }) => ({
        id,
        name,
        description,
        type,
        duration_weeks: weeks.length,
        isBuiltIn: false,
        is_public,
      })),
  ];
}

/** By the type's stored name, too. */
export function searchTemplates(
  templates: readonly TemplateEntry[],
  typed: string,
): readonly TemplateEntry[] {
  const isFound = searchFor(typed);
  return templates.filter(({ name, description, type }) => isFound(name, description, type));
}
