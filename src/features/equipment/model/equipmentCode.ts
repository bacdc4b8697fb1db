import type { Equipment } from './equipment';

/** The id on one of the app's own labels; null for any other code. */
export function parseEquipmentQR(text: string): string | null {
  return /^ks:eq:([a-f0-9-]+)$/i.exec(text)?.[1] ?? null;
}

type ScannedEquipment =
  | { kind: 'equipment'; equipment: Equipment; via: 'qr' | 'serial' | 'barcode' }
  /** Several have this code. */
  | { kind: 'choice'; matches: Equipment[]; code: string }
  | { kind: 'unknown_id'; equipmentId: string }
  | { kind: 'unknown_code'; code: string };

const normalized = (text: string | null | undefined) => text?.trim().toLowerCase() ?? '';

export const hasSerialNumber = (item: Equipment, text: string) =>
  normalized(text) !== '' && normalized(item.serial_number) === normalized(text);

/** Whose code it is. A serial number counts more than a bar code, which all items of a series share. */
export function resolveScannedEquipment(
  text: string,
  equipment: readonly Equipment[],
): ScannedEquipment {
  const code = text.trim();
  const equipmentId = parseEquipmentQR(code);
  if (equipmentId) {
    const item = equipment.find(({ id }) => id === equipmentId);
    return item
      ? { kind: 'equipment', equipment: item, via: 'qr' }
      : { kind: 'unknown_id', equipmentId };
  }
  const hasBarcode = (item: Equipment) =>
    code !== '' && normalized(item.barcode) === normalized(code);
  for (const via of ['serial', 'barcode'] as const) {
    const matches = equipment.filter((item) =>
      via === 'serial' ? hasSerialNumber(item, code) : hasBarcode(item),
    );
    if (matches.length > 1) return { kind: 'choice', matches, code };
    if (matches[0]) return { kind: 'equipment', equipment: matches[0], via };
  }
  return { kind: 'unknown_code', code };
}
