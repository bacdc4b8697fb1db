import { del, get, set, update } from 'idb-keyval';
import { openRows } from './openRows.web';
import type { SecureStore } from './secureStore.types';

interface EncryptedEntry {
  iv: BufferSource;
  data: BufferSource;
}

const KEY_ROW = 'key';
const rows = openRows('kestrova-secrets', 'entries');

/** The browser keeps the key and uses it for us; no script, ours included, can read it. */
async function encryptionKey(): Promise<CryptoKey> {
  const stored = await get<CryptoKey>(KEY_ROW, rows);
  if (stored) return stored;
  const usages: KeyUsage[] = ['encrypt', 'decrypt'];
  const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, usages);
  // Two tabs or two first writes may get here at once: the key that came first stays.
  await update<CryptoKey>(KEY_ROW, (first) => first ?? fresh, rows);
  return (await get<CryptoKey>(KEY_ROW, rows))!;
}

/** Works on https pages and on localhost only: elsewhere browsers offer no encryption. */
export const secureStore: SecureStore = {
  kind: 'webcrypto',
  get: async (service) => {
    const stored = await get<EncryptedEntry>(service, rows);
    if (!stored) return null;
    const algorithm = { name: 'AES-GCM', iv: stored.iv };
    const text = await crypto.subtle.decrypt(algorithm, await encryptionKey(), stored.data);
    return JSON.parse(new TextDecoder().decode(text));
  },
  set: async (service, entry) => {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const text = new TextEncoder().encode(JSON.stringify(entry));
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await encryptionKey(), text);
    await set(service, { iv, data } satisfies EncryptedEntry, rows);
  },
  remove: (service) => del(service, rows),
};
