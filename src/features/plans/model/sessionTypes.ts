import type { TFunction } from 'i18next';
import { ALL_SESSION_TYPES, type PlannedSessionType } from './plannedSessionType';
import type { PlannedSession } from './trainingPlan';

/** In the order in which they are offered. */
export const SESSION_CATEGORY_COLORS = {
  endurance: '#3B82F6',
  shooting: '#8B5CF6',
  strength: '#F97316',
  technical: '#EAB308',
  recovery: '#10B981',
  special: '#EC4899',
};

export type SessionCategory = keyof typeof SESSION_CATEGORY_COLORS;

/** Behind an icon in the category's colour. */
export const SESSION_CATEGORY_COLORS_LIGHT: Record<SessionCategory, string> = {
  endurance: '#DBEAFE',
  shooting: '#EDE9FE',
  strength: '#FFEDD5',
  technical: '#FEF9C3',
  recovery: '#D1FAE5',
  special: '#FCE7F3',
};

const categories = Object.keys(SESSION_CATEGORY_COLORS) as SessionCategory[];

/** By what a type's name begins with, so that those of a newer server have one, too. */
export function getSessionCategory(type: PlannedSessionType): SessionCategory {
  if (type === 'integrated_ski_shoot') return 'technical';
  return categories.find((category) => type.startsWith(`${category}_`)) ?? 'special';
}

export const SESSION_TYPE_CATEGORIES = categories.map((key) => ({
  key,
  color: SESSION_CATEGORY_COLORS[key],
  types: ALL_SESSION_TYPES.filter((type) => getSessionCategory(type) === key),
}));

export const getSessionCategoryColor = (type: PlannedSessionType): string =>
  SESSION_CATEGORY_COLORS[getSessionCategory(type)];

export const getSessionCategoryColorLight = (type: PlannedSessionType): string =>
  SESSION_CATEGORY_COLORS_LIGHT[getSessionCategory(type)];

export const getCategoryTranslationKey = (category: SessionCategory) =>
  `trainingPlans.sessionCategories.${category}` as const;

export function getSessionTypeTranslationKey(type: PlannedSessionType): string {
  const name = type.replace(/_([a-z])/g, (_, letter: string) => letter.toUpperCase());
  return `trainingPlans.sessionTypes.${name}`;
}

/** A type that only a newer server knows shows as it is stored. */
export const sessionTypeLabel = (t: TFunction, type: PlannedSessionType): string =>
  t(getSessionTypeTranslationKey(type), { defaultValue: type });

export const sessionTitle = (
  t: TFunction,
  { title, session_type }: Pick<PlannedSession, 'title' | 'session_type'>,
): string => title || sessionTypeLabel(t, session_type);
