import type { TextKey } from '@/i18n/textKey';
import { compareTexts } from '@/shared/compareTexts';
import type { Equipment } from './equipment';

/** In the order in which they are offered. */
export const EQUIPMENT_SORT_KEYS = ['name', 'type', 'brand', 'purchase_date', 'newest'] as const;

export type EquipmentSort = (typeof EQUIPMENT_SORT_KEYS)[number];

export const DEFAULT_EQUIPMENT_SORT: EquipmentSort = 'name';

export const equipmentSortLabelKey = (sort: EquipmentSort): TextKey =>
  `equipment.sort.${sort === 'purchase_date' ? 'purchaseDate' : sort}`;

type Comparator = (one: Equipment, other: Equipment) => number;

const byName: Comparator = (one, other) => compareTexts(one.name, other.name);

/** Items without the value come last, whichever way the others go. */
function by(
  field: 'type' | 'brand' | 'purchase_date' | 'created_at',
  direction: 1 | -1 = 1,
): Comparator {
  return (one, other) => {
    const [first, second] = [one[field], other[field]];
    if (!first || !second) return Number(!first) - Number(!second) || byName(one, other);
    return direction * compareTexts(first, second) || byName(one, other);
  };
}

const comparators: Record<EquipmentSort, Comparator> = {
  name: byName,
  type: by('type'),
  brand: by('brand'),
  purchase_date: by('purchase_date'),
  newest: by('created_at', -1),
};

export const compareEquipmentBy = (sort: EquipmentSort): Comparator => comparators[sort] ?? byName;

export function sortEquipment(items: readonly Equipment[], sort: EquipmentSort): Equipment[] {
  return [...items].sort(compareEquipmentBy(sort));
}
