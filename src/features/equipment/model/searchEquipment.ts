import { searchFor } from '@/app/shared/search';
import type { Equipment } from './equipment';

/** By name. Finds a word of the item's own texts, and its type by the word that is stored. */
export function searchEquipment(equipment: readonly Equipment[], search: string): Equipment[] {
  const isFound = searchFor(search);
  return equipment
    .filter((item) => {
      const { name, brand, model, description, serial_number, barcode, type } = item;
      const custom = Object.values(item.custom_fields ?? {});
      return isFound(name, brand, model, description, serial_number, barcode, type, ...custom);
    })
    .sort((one, other) => one.name.localeCompare(other.name));
}
