import AsyncStorage from '@react-native-async-storage/async-storage';
import type { KeyValueStore } from './keyValueStore.types';

const getAllKeys = async (prefix = '') =>
  (await AsyncStorage.getAllKeys()).filter((key) => key.startsWith(prefix));

export const keyValueStore: KeyValueStore = {
  getItem: (key) => AsyncStorage.getItem(key),
  setItem: (key, value) => AsyncStorage.setItem(key, value),
  removeItem: (key) => AsyncStorage.removeItem(key),
  multiGet: async (keys) => {
    const rows = new Map(await AsyncStorage.multiGet(keys));
    return keys.map((key) => [key, rows.get(key) ?? null]);
  },
  multiSet: (pairs) => AsyncStorage.multiSet(pairs.map(([key, value]) => [key, value])),
  multiRemove: (keys) => AsyncStorage.multiRemove(keys),
  removeAll: async (prefix) => AsyncStorage.multiRemove(await getAllKeys(prefix)),
  getAllKeys,
  clear: () => AsyncStorage.clear(),
};
