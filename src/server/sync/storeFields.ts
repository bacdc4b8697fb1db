import type { CollectionName } from '@/data/storage/collections';
import type { AppState } from '@/data/store/useStore';

/** The store calls its lists as the storage does, but for one. */
export function storeField(name: CollectionName): keyof AppState {
  return name === 'femaleCycleBbt' ? 'femaleCycleBbtReadings' : name;
}
