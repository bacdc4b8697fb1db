import { getRandomValues } from 'expo-crypto';

// Android's script engine has no random source of its own; ids and keys draw from this one.
if (typeof globalThis.crypto?.getRandomValues !== 'function') {
  globalThis.crypto = { ...globalThis.crypto, getRandomValues } as Crypto;
}
