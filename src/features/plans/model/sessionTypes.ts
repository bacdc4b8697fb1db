import type { PlannedSessionType } from './plannedSessionType';

/** By what a type's name begins with. */
const categoryColors = {
  endurance: '#3B82F6',
  shooting: '#8B5CF6',
  strength: '#F97316',
  technical: '#EAB308',
  integrated: '#EAB308',
  recovery: '#10B981',
};
const OTHER_COLOR = '#EC4899';

export function getSessionCategoryColor(type: PlannedSessionType): string {
  const [category = ''] = type.split('_');
  return categoryColors[category as keyof typeof categoryColors] ?? OTHER_COLOR;
}

export function getSessionTypeTranslationKey(type: PlannedSessionType): string {
  const name = type.replace(/_([a-z])/g, (_, letter: string) => letter.toUpperCase());
  return `trainingPlans.sessionTypes.${name}`;
}
