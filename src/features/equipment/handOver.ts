import { deleteWithChildren } from '@/data/storage/cascadingDeletes';
import type { Draft } from '@/data/storage/draft';
import { appendRecord } from '@/data/storage/recordChanges';
import { storage } from '@/data/storage/storage';
import { toDateString } from '@/shared/days';
import { generateId } from '@/shared/ids';
import type { AthleteEquipment } from './model/athleteEquipment';

/** Hands the item to the athlete. Tells whether that is new: whoever has it already keeps it. */
export function attachEquipmentToAthlete(itemId: string, athleteId: string): Promise<boolean> {
  return storage.change((draft) => attachEquipmentIn(draft, itemId, athleteId));
}

/** The same as part of a larger step. */
export async function attachEquipmentIn(
  draft: Draft,
  equipment_id: string,
  athlete_id: string,
): Promise<boolean> {
  if ((await linksOf(draft, equipment_id, athlete_id)).length > 0) return false;
  await appendRecord(draft, 'athleteEquipment', {
    id: generateId(),
    athlete_id,
    equipment_id,
    assigned_date: toDateString(new Date()),
    notes: null,
    synced_at: null,
    is_dirty: true,
  });
  return true;
}

/** Two devices may have handed it out: all links go. Tells whether there was one. */
export function takeEquipmentBack(itemId: string, athleteId: string): Promise<boolean> {
  return storage.change(async (draft) => {
    const links = await linksOf(draft, itemId, athleteId);
    for (const { id } of links) await deleteWithChildren(draft, 'athleteEquipment', id);
    return links.length > 0;
  });
}

async function linksOf(
  draft: Draft,
  itemId: string,
  athleteId: string,
): Promise<AthleteEquipment[]> {
  return (await draft.rows('athleteEquipment')).filter(
    ({ equipment_id, athlete_id }) => equipment_id === itemId && athlete_id === athleteId,
  );
}
