import type { TFunction } from 'i18next';
import type { WeekTargets } from './trainingPlan';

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

/** The targets that the app knows, and how they are typed; others may be stored beside them. */
const readers = {
  total_duration_minutes: parsePositiveInt,
  total_distance_km: parsePositiveDecimal,
  shooting_sessions: parsePositiveInt,
  strength_sessions: parsePositiveInt,
} as const satisfies Partial<Record<keyof WeekTargets, unknown>>;

const WEEK_TARGETS = Object.keys(readers) as (keyof typeof readers)[];

/** Takes them as typed or as read. One that is null leaves the object, and an empty object is null. */
export function buildWeekTargets(
  current: WeekTargets | null | undefined,
  typed: Record<keyof typeof readers, string | number | null>,
): WeekTargets | null {
  const targets = { ...current };
  for (const name of WEEK_TARGETS) {
    const given = typed[name];
    const value = typeof given === 'string' ? readers[name](given) : given;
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
