import type { AthleteEquipment } from '@/features/equipment/model/athleteEquipment';
import { toClickValueMm } from '@/features/equipment/model/clickValue';
import { type Equipment, isEquipmentRetired } from '@/features/equipment/model/equipment';

/** When neither a rifle nor the user says how far a sight click moves the point of impact. */
export const DEFAULT_CLICK_VALUE_MM = 4.5;

export interface ResolvedClickValue {
  clickValueMm: number;
  source: 'rifle' | 'default';
  rifleName?: string;
}

type MaybeId = string | null | undefined;

/** What the user wrote as millimetres of a click, with a point or a comma, within 0.1..25. */
export function readClickValueMm(text: string): number {
  const value = toClickValueMm(Number.parseFloat(text.replace(',', '.')));
  return value === null ? DEFAULT_CLICK_VALUE_MM : Math.min(25, Math.max(0.1, value));
}

/** The click value of the first rifle in use that has one. */
export function resolveClickValueMm(
  equipment: readonly Equipment[],
  fallback: unknown = DEFAULT_CLICK_VALUE_MM,
): ResolvedClickValue {
  const rifle = equipment.find((item) => isRifleInUse(item) && hasClickValue(item));
  return rifle
    ? clickValueOf(rifle)
    : { clickValueMm: toClickValueMm(fallback) ?? DEFAULT_CLICK_VALUE_MM, source: 'default' };
}

/** The session's own rifle counts even after its retirement; without one, the athlete's rifles do. */
export function resolveClickValueForSession(
  equipmentId: MaybeId,
  athleteId: MaybeId,
  equipment: readonly Equipment[],
  links: readonly AthleteEquipment[],
  fallback: unknown = DEFAULT_CLICK_VALUE_MM,
): ResolvedClickValue {
  const own = equipment.find(({ id, type }) => id === equipmentId && type === 'rifle');
  return own && hasClickValue(own)
    ? clickValueOf(own)
    : resolveClickValueMm(riflesOfAthlete(athleteId, equipment, links), fallback);
}

/** The rifle that a saved session names. Null is an answer as well; only a missing one is chosen. */
export function resolveSessionEquipmentId(
  existing: MaybeId,
  athleteId: MaybeId,
  equipment: readonly Equipment[],
  links: readonly AthleteEquipment[],
): string | null {
  if (existing !== undefined) return existing;
  const rifles = riflesOfAthlete(athleteId, equipment, links);
  const chosen = rifles.find(hasClickValue) ?? (rifles.length === 1 ? rifles[0] : undefined);
  return chosen?.id ?? null;
}

const isRifleInUse = (item: Equipment) => item.type === 'rifle' && !isEquipmentRetired(item);

const hasClickValue = (rifle: Equipment) => toClickValueMm(rifle.correction_click_mm) !== null;

function clickValueOf(rifle: Equipment): ResolvedClickValue {
  const clickValueMm = toClickValueMm(rifle.correction_click_mm)!;
  return { clickValueMm, source: 'rifle', rifleName: rifle.name };
}

/** Those in use, the longest assigned first; links without a date are the oldest. */
function riflesOfAthlete(
  athleteId: MaybeId,
  equipment: readonly Equipment[],
  links: readonly AthleteEquipment[],
): Equipment[] {
  const ids = links
    .filter((link) => link.athlete_id === athleteId)
    .sort((one, other) => compareText(one.assigned_date ?? '', other.assigned_date ?? ''))
    .map((link) => link.equipment_id);
  return equipment
    .filter((item) => isRifleInUse(item) && ids.includes(item.id))
    .sort((one, other) => ids.indexOf(one.id) - ids.indexOf(other.id));
}

const compareText = (one: string, other: string) => Number(one > other) - Number(one < other);
