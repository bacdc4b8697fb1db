/*
 * Narrows the equipment by type, carrier, search text, custom fields and the skier's weight, then
 * sorts what is left. Weight comes last, so what is reported as hidden for want of a range
 * concerns only items that passed the other filters. A second function collects the athletes who
 * carry something, from the same records and the same notion of a carrier.
 */
import { rowsBy } from '@/data/rows';
import type { AppState } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { compareTexts } from '@/shared/compareTexts';
import { searchFor } from '@/shared/search';
import { carriersOf } from './carriers';
import type { Equipment, EquipmentType } from './model/equipment';
import {
  applyCustomFieldFilters,
  applyWeightFilter,
  type CustomFieldFilters,
  hasWeightRange,
  parseCustomNumber,
} from './model/equipmentFilters';
import { DEFAULT_EQUIPMENT_SORT, type EquipmentSort, sortEquipment } from './model/equipmentOrder';

type EquipmentRecords = Pick<AppState, 'equipment' | 'athletes' | 'athleteEquipment'>;

/** Who carries an item: in place of an athlete's id, nobody does. */
export const IN_CABINET = 'none';

export interface EquipmentFilters {
  search: string;
  type: EquipmentType | null;
  /** Or `IN_CABINET`. */
  athleteId: string | null;
  customFilters: CustomFieldFilters;
  /** The skier's, as it was typed. */
  weight: string;
  sort: EquipmentSort;
}

export const noFilters: EquipmentFilters = {
  search: '',
  type: null,
  athleteId: null,
  customFilters: {},
  weight: '',
  sort: DEFAULT_EQUIPMENT_SORT,
};

export function findEquipment(records: EquipmentRecords, filters: EquipmentFilters) {
  const { type, athleteId, customFilters, sort } = filters;
  const ofType = type ? records.equipment.filter((item) => item.type === type) : records.equipment;
  // The matcher is made once from the text and then asked about one item after another.
  const isFound = searchFor(filters.search);
  const matching = applyCustomFieldFilters(
    ofType.filter((item) => isWith(records, item, athleteId) && isFound(...textsOf(item))),
    customFilters,
  );
  // Null means that weight plays no part: either the type has no ranges or the text gives no
  // usable number. With skis, '72,5' narrows the list, while '-72' leaves it whole. The caller
  // gets this value back and can tell whether weight counted.
  const weight = hasWeightRange(type) ? parseCustomNumber(filters.weight) : null;
  const { items, hiddenWithoutRange } =
    weight === null
      ? { items: matching, hiddenWithoutRange: 0 }
      : applyWeightFilter(matching, weight);
  return {
    items: sortEquipment(items, sort),
    hiddenWithoutRange,
    weight,
  };
}

function isWith(records: EquipmentRecords, { id }: Equipment, athleteId: string | null): boolean {
  if (athleteId === null) return true;
  // Whoever has it, it isn't in the cabinet.
  if (athleteId === IN_CABINET) {
    // Counts the links themselves, because `carriersOf` leaves out guests and unknown athletes. A
    // box that only a guest has would otherwise be listed as free.
    return rowsBy(records.athleteEquipment, 'equipment_id', id).length === 0;
  }
  return carriersOf(records, id).some((athlete) => athlete.id === athleteId);
}

/** The type by the word that is stored, whatever the language. */
function textsOf(item: Equipment): unknown[] {
  const { name, brand, model, description, serial_number, barcode, type, custom_fields } = item;
  const custom = Object.values(custom_fields ?? {});
  return [name, brand, model, description, serial_number, barcode, type, ...custom];
}

/** Everybody who carries something, by name. */
export function allCarriers(records: EquipmentRecords): Athlete[] {
  // The set compares objects, not ids: an athlete with two items appears once because both lookups
  // lead to the same athlete object.
  const carriers = new Set(records.equipment.flatMap(({ id }) => carriersOf(records, id)));
  return [...carriers].sort((one, other) => compareTexts(athleteName(one), athleteName(other)));
}
