import type { SecureEntry, SecureStore } from '@/platform/secureStore.types';

interface MemorySecureStore extends SecureStore {
  clear(): void;
}

/** A store of secrets that lives as long as the test. */
export function createMemorySecureStore(): MemorySecureStore {
  const entries = new Map<string, SecureEntry>();
  return {
    kind: 'memory',
    get: async (service) => entries.get(service) ?? null,
    set: async (service, entry) => {
      entries.set(service, entry);
    },
    remove: async (service) => {
      entries.delete(service);
    },
    clear: () => entries.clear(),
  };
}

/** Stands in for the device's store in every test file. */
export const secureStore = createMemorySecureStore();
