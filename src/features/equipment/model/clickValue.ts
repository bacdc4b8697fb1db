import type { Equipment } from './equipment';

/** Millimetres of a sight click, or null when the value is no positive number. */
export function toClickValueMm(value: unknown): number | null {
  const millimetres = typeof value === 'string' ? Number(value) : value;
  return typeof millimetres === 'number' && Number.isFinite(millimetres) && millimetres > 0
    ? millimetres
    : null;
}

/** Servers with a decimal column send the value as text. An item in order comes back as it is. */
export function normalizeEquipmentClickValue(equipment: Equipment): Equipment {
  const value = equipment.correction_click_mm ?? null;
  if (value === null || Number.isFinite(value)) return equipment;
  return { ...equipment, correction_click_mm: toClickValueMm(value) };
}

export function normalizeEquipmentClickValues(equipment: readonly Equipment[]): Equipment[] {
  return equipment.map(normalizeEquipmentClickValue);
}
