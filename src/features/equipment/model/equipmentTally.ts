import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { compareTexts } from '@/shared/compareTexts';
import type { AthleteEquipment } from './athleteEquipment';
import { type Equipment, isEquipmentRetired } from './equipment';

export const NAMED_CARRIERS = 2;

export const athleteFullName = athleteName;

/** Of the user's own items; one that anybody carries is out. */
export function equipmentTally(items: readonly Equipment[], links: readonly AthleteEquipment[]) {
  const carried = new Set(links.map(({ equipment_id }) => equipment_id));
  const own = items.filter((item) => item.is_shared !== true);
  const inUse = own.filter((item) => !isEquipmentRetired(item));
  const out = inUse.filter(({ id }) => carried.has(id)).length;
  return {
    total: own.length,
    out,
    cabinet: inUse.length - out,
    retired: own.length - inUse.length,
  };
}

/** The first names, and how many more there are; null when nobody carries the item. */
export function carrierLabel(athletes: readonly Pick<Athlete, 'firstname' | 'lastname'>[] = []) {
  if (athletes.length === 0) return null;
  return {
    names: athletes.map(athleteFullName).sort(compareTexts).slice(0, NAMED_CARRIERS),
    overflow: Math.max(0, athletes.length - NAMED_CARRIERS),
  };
}
