import {
  del,
  delMany,
  get,
  getMany,
  promisifyRequest,
  set,
  setMany,
  type UseStore,
} from 'idb-keyval';
import { logger } from '@/shared/logger';
import { type KeyValueStore, StoreTakenError } from './keyValueStore.types';
import { openRows } from './openRows.web';

// IndexedDB: localStorage ends at about five megabytes, a squad's records do not.
const database = openRows('kestrova', 'rows');

/** Names the tab that may write. A number lies before all texts, apart from the app's own rows. */
const OWNER_KEY = 0;
const appRows = () => IDBKeyRange.lowerBound('');
const rowsFrom = (prefix: string) => IDBKeyRange.bound(prefix, `${prefix}\uffff`);

/** Unset where the app works as one tab and never takes the store over: then every write passes. */
let ownId: string | undefined;
let running = 0;

/** The check and the write are one transaction: a tab that has lost the store can't write any more. */
const rows: UseStore = async (mode, use) => {
  const writer = ownId;
  running += 1;
  try {
    return await database(mode, async (store) => {
      if (mode === 'readonly' || writer === undefined) return use(store);
      const owner = promisifyRequest(store.get(OWNER_KEY));
      // Asked at once, and taken back with the whole transaction if the answer is another tab.
      const result = Promise.resolve(use(store));
      result.catch(() => {});
      if ((await owner) !== writer) {
        store.transaction.abort();
        throw new StoreTakenError();
      }
      return result;
    });
  } finally {
    running -= 1;
  }
};

/**
 * Completes when nothing is read or written. Whoever waited for the last answer has begun their next
 * step by then, so that a save in several steps is waited for to its end.
 */
export async function storeIsQuiet(): Promise<void> {
  do await get(OWNER_KEY, database);
  while (running > 0);
}

/** From now on only this tab writes. */
export async function takeStoreOver(): Promise<void> {
  try {
    // What is left here from an earlier turn must be refused, not let through by the new one.
    await storeIsQuiet();
    const id = crypto.randomUUID();
    await set(OWNER_KEY, id, database);
    ownId = id;
  } catch (error) {
    // A full device refuses this row as well. The user must still get at their records.
    logger.warn('[KeyValueStore] Late writes of other tabs can not be refused:', error);
    ownId = undefined;
  }
}

const removeRange = (range: IDBKeyRange): Promise<void> =>
  rows('readwrite', (store) => {
    store.delete(range);
    return promisifyRequest(store.transaction);
  });

export const keyValueStore: KeyValueStore = {
  getItem: async (key) => (await get<string>(key, rows)) ?? null,
  setItem: (key, value) => set(key, value, rows),
  removeItem: (key) => del(key, rows),
  multiGet: async (names) => {
    const values = await getMany<string | undefined>([...names], rows);
    return names.map((name, index) => [name, values[index] ?? null]);
  },
  multiSet: (pairs) =>
    setMany(
      pairs.map(([key, value]) => [key, value]),
      rows,
    ),
  multiRemove: (names) => delMany([...names], rows),
  getAllKeys: (prefix) => {
    const range = prefix ? rowsFrom(prefix) : appRows();
    return rows('readonly', (store) => promisifyRequest(store.getAllKeys(range))) as Promise<
      string[]
    >;
  },
  removeAll: (prefix) => removeRange(rowsFrom(prefix)),
  clear: () => removeRange(appRows()),
};
