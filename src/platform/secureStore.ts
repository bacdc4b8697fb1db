import {
  AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
  deleteItemAsync,
  getItemAsync,
  setItemAsync,
} from 'expo-secure-store';
import type { SecureStore } from './secureStore.types';

// Android needs no option for this: the files open with the first unlock, and the key that they are
// encrypted under never leaves the device. Its package keeps them out of backups (app.json).
const options = { keychainAccessible: AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };

export const secureStore: SecureStore = {
  kind: 'keystore',
  get: async (service) => {
    const entry = await getItemAsync(service, options);
    return entry === null ? null : JSON.parse(entry);
  },
  set: (service, entry) => setItemAsync(service, JSON.stringify(entry), options),
  remove: (service) => deleteItemAsync(service, options),
};
