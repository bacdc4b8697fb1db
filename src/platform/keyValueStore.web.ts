import { clear, createStore, del, delMany, get, getMany, keys, set, setMany } from 'idb-keyval';
import type { KeyValueStore } from './keyValueStore.types';

// IndexedDB: localStorage ends at about five megabytes, a squad's records do not.
const rows = createStore('kestrova', 'rows');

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
  getAllKeys: () => keys<string>(rows),
  clear: () => clear(rows),
};
