import { recordKinds } from '@/app/shared/recordKinds';
import { type RecordCollection, recordCollections } from '@/data/storage/collections';
import { storage } from '@/data/storage/storage';

/** Of these only the row here goes: nobody need hear of it. */
const silentCollections: readonly RecordCollection[] = [
  'eventAthletes',
  'athleteEquipment',
  'athleteTeams',
  'athleteAvailabilities',
];

/** As the user would delete the record. */
export async function deleteLocalRecord(type: string, id: string): Promise<void> {
  if (type === 'cycle_settings') {
    const { [id]: _, ...others } = await storage.getCycleSettings();
    return storage.setCycleSettings(others);
  }
  const name = recordCollections.find((each) => recordKinds[each].type === type)!;
  const isSilent = silentCollections.includes(name);
  await (isSilent ? storage.forgetRecord(name, id) : storage.deleteRecord(name, id));
}
