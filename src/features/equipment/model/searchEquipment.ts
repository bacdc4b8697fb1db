import type { Equipment } from './equipment';

/** By name. Finds a word of the item's own texts, and its type by the word that is stored. */
export function searchEquipment(equipment: readonly Equipment[], search: string): Equipment[] {
  const typed = search.toLowerCase();
  const isFound = (item: Equipment) => {
    const { name, brand, model, description, serial_number, barcode, type } = item;
    const custom = Object.values(item.custom_fields ?? {});
    return [name, brand, model, description, serial_number, barcode, type, ...custom].some(
      (value) => value != null && String(value).toLowerCase().includes(typed),
    );
  };
  return equipment
    .filter((item) => !typed.trim() || isFound(item))
    .sort((one, other) => one.name.localeCompare(other.name));
}
