import { rowsBy } from '@/data/rows';
import type { AppState } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { i18n } from '@/i18n';
import type { Equipment } from './model/equipment';
import { carrierLabel } from './model/equipmentTally';

type Records = Pick<AppState, 'athletes' | 'athleteEquipment'>;

/** The athletes who have the item, in the order in which it was handed out; a guest has none. */
export function carriersOf({ athletes, athleteEquipment }: Records, itemId: string): Athlete[] {
  const carriers = rowsBy(athleteEquipment, 'equipment_id', itemId)
    .flatMap(({ athlete_id }) => rowsBy(athletes, 'id', athlete_id))
    .filter((athlete) => !athlete.is_guest);
  return [...new Set(carriers)];
}

/** What the athlete has, retired items too. */
export function equipmentWith(
  { equipment, athleteEquipment }: Pick<AppState, 'equipment' | 'athleteEquipment'>,
  athleteId: string,
): Equipment[] {
  const links = rowsBy(athleteEquipment, 'athlete_id', athleteId);
  const held = new Set(links.map(({ equipment_id }) => equipment_id));
  return equipment.filter(({ id }) => held.has(id));
}

/** "Ida Malá, Jan Novák +1"; null when nobody does. */
export function carrierText(carriers: readonly Athlete[]): string | null {
  const label = carrierLabel(carriers);
  if (!label) return null;
  const names = label.names.join(', ');
  if (label.overflow === 0) return names;
  return `${names} ${i18n.t('equipment.moreAthletes', { count: label.overflow })}`;
}
