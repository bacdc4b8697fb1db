import { logger } from './logger';

let warnedOfWeakSource = false;

function randomBytes(): Uint8Array {
  const bytes = new Uint8Array(16);
  if (typeof globalThis.crypto?.getRandomValues === 'function') {
    return globalThis.crypto.getRandomValues(bytes);
  }
  if (!warnedOfWeakSource) {
    warnedOfWeakSource = true;
    logger.warn('[generateId] No strong random source; ids come from the ordinary generator');
  }
  return bytes.map(() => Math.floor(Math.random() * 256));
}

/** A record id, made on the device before the server sees the record: a random UUID, version 4. */
export function generateId(): string {
  const bytes = randomBytes();
  bytes[6] = (bytes[6]! & 0x0f) | 0x40;
  bytes[8] = (bytes[8]! & 0x3f) | 0x80;
  const hex = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
  return hex.replace(/^(.{8})(.{4})(.{4})(.{4})(.{12})$/, '$1-$2-$3-$4-$5');
}
