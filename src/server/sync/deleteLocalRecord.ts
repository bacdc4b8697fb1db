import { collectionOfType, type RecordCollection } from '@/data/storage/collections';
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
  const name = collectionOfType.get(type)!;
  const isSilent = silentCollections.includes(name);
  await (isSilent ? storage.forgetRecord(name, id) : storage.deleteRecord(name, id));
}
