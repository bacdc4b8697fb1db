import { type CollectionName, type Collections, collectionNames } from '../storage/collections';

type StoreField<Name extends CollectionName> = Name extends 'femaleCycleBbt'
  ? 'femaleCycleBbtReadings'
  : Name;

/** The records on the screens. They follow the storage: nothing else writes them. */
export type StoredLists = {
  [Name in CollectionName as StoreField<Name>]: Collections[Name][];
};

/** The store calls its lists as the storage does, but for one. */
export const storeField = (name: CollectionName) =>
  (name === 'femaleCycleBbt' ? 'femaleCycleBbtReadings' : name) as keyof StoredLists;

export const emptyLists = Object.fromEntries(
  collectionNames.map((name) => [storeField(name), []]),
) as unknown as StoredLists;
