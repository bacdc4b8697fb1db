import type { KeyValueStore } from '@/platform/keyValueStore.types';

/** A key-value store that lives as long as the test. */
export function createMemoryKeyValueStore(rows = new Map<string, string>()): KeyValueStore {
  return {
    getItem: async (key) => rows.get(key) ?? null,
    setItem: async (key, value) => {
      rows.set(key, value);
    },
    removeItem: async (key) => {
      rows.delete(key);
    },
    multiGet: async (keys) => keys.map((key) => [key, rows.get(key) ?? null]),
    multiSet: async (pairs) => {
      for (const [key, value] of pairs) rows.set(key, value);
    },
    multiRemove: async (keys) => {
      for (const key of keys) rows.delete(key);
    },
    removeAll: async (prefix) => {
      for (const key of [...rows.keys()]) if (key.startsWith(prefix)) rows.delete(key);
    },
    getAllKeys: async (prefix = '') => [...rows.keys()].filter((key) => key.startsWith(prefix)),
    clear: async () => rows.clear(),
  };
}

interface Faults {
  /** Called before each write with its number, from 1; throws to make it fail. */
  beforeWrite(number: number): void;
}

/** The same rows, but writes and removals fail when the faults say so. */
export function withFaults(store: KeyValueStore, faults: Faults): KeyValueStore {
  let writes = 0;
  const failing =
    <Arguments extends unknown[]>(write: (...given: Arguments) => Promise<void>) =>
    async (...given: Arguments) => {
      writes += 1;
      faults.beforeWrite(writes);
      await write(...given);
    };
  return {
    ...store,
    setItem: failing(store.setItem),
    removeItem: failing(store.removeItem),
    multiSet: failing(store.multiSet),
    multiRemove: failing(store.multiRemove),
    removeAll: failing(store.removeAll),
    clear: failing(store.clear),
  };
}

/** Stands in for the device's store in every test file. */
export const keyValueStore = createMemoryKeyValueStore();
