import type { PlanType } from './trainingPlan';

/** A plan of a type of its own has none. */
export const PLAN_TYPE_COLORS: { [Type in PlanType]?: string } = {
  preparation: '#3B82F6',
  build: '#8B5CF6',
  competition: '#EF4444',
  taper: '#10B981',
  transition: '#F97316',
};
