import type { TFunction } from 'i18next';
import type { WeekTargets } from './trainingPlan';

/** The targets that the app knows; others may be stored beside them. */
const WEEK_TARGETS = [
  'total_duration_minutes',
  'total_distance_km',
  'shooting_sessions',
  'strength_sessions',
] as const satisfies (keyof WeekTargets)[];

type WeekTargetValues = Record<(typeof WEEK_TARGETS)[number], number | null>;

/** The whole number that a text begins with, if it is 1 or more. */
export function parsePositiveInt(text: string | null | undefined): number | null {
  const number = Number.parseInt(text ?? '', 10);
  return number > 0 ? number : null;
}

/** The number above 0 that a text begins with, with a decimal comma or point; to two decimals. */
export function parsePositiveDecimal(text: string | null | undefined): number | null {
  const number = Number.parseFloat((text ?? '').replace(',', '.'));
  return number > 0 && Number.isFinite(number) ? Math.round(number * 100) / 100 : null;
}

/** A target that is null leaves the object, and an empty object is null. */
export function buildWeekTargets(
  current: WeekTargets | null | undefined,
  values: WeekTargetValues,
): WeekTargets | null {
  const targets = { ...current };
  for (const name of WEEK_TARGETS) {
    const value = values[name];
    if (value === null) delete targets[name];
    else targets[name] = value;
  }
  return Object.keys(targets).length > 0 ? targets : null;
}

export function hasWeekTargets(targets: WeekTargets | null | undefined): boolean {
  return WEEK_TARGETS.some((name) => (targets?.[name] ?? null) !== null);
}

/** "600 min · 120.5 km · 4× shooting"; null when there is nothing to show. */
export function formatWeekTargetsSummary(
  targets: WeekTargets | null | undefined,
  translate: TFunction,
): string | null {
  const { total_duration_minutes, total_distance_km, shooting_sessions, strength_sessions } =
    targets ?? {};
  const parts = [
    total_duration_minutes && `${total_duration_minutes} min`,
    total_distance_km && translate('common.kilometres', { km: total_distance_km }),
    shooting_sessions &&
      translate('trainingPlans.targets.shootingCount', { count: shooting_sessions }),
    strength_sessions &&
      translate('trainingPlans.targets.strengthCount', { count: strength_sessions }),
  ].filter(Boolean);
  return parts.length > 0 ? parts.join(' · ') : null;
}
