import { generateId } from '@/shared/ids';
import { batchKeys, type SyncBatch } from './splitIntoBatches';

/** JSON text with the keys of every object in order, so that equal records have equal texts. */
export function stableStringify(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(stableStringify).join()}]`;
  if (typeof value !== 'object' || value === null) return JSON.stringify(value) ?? 'null';
  const fields = Object.entries(value).sort(byKey);
  return `{${fields.map(([key, field]) => `${JSON.stringify(key)}:${stableStringify(field)}`).join()}}`;
}

/** By UTF-16 code units, which is how texts compare; the order of a language would differ. */
const byKey = ([a]: [string, unknown], [b]: [string, unknown]) => (a < b ? -1 : 1);

/**
 * The same content has the same id, so that the server knows a request whose answer was lost.
 * `preferences` are the profile's changes, where they travel along.
 */
export function buildBatchRequestId(
  batch: SyncBatch,
  preferences?: { prefs: object; changed_at: string | null },
): string {
  const lines = batchKeys.flatMap((key) =>
    batch[key].map((item) => `${key}:${item.id ?? ''}:${stableStringify(item)}`),
  );
  if (preferences && Object.keys(preferences.prefs).length > 0) {
    lines.push(`profile::${stableStringify(preferences)}`);
  }
  if (lines.length === 0) return generateId();
  const text = lines.sort().join('|');
  const digits = [1, 2, 3, 4].map((seed) => hash(text, seed)).join('');
  const variant = ((Number.parseInt(digits[16]!, 16) & 3) | 8).toString(16);
  return [
    digits.slice(0, 8),
    digits.slice(8, 12),
    `4${digits.slice(13, 16)}`,
    variant + digits.slice(17, 20),
    digits.slice(20),
  ].join('-');
}

/** FNV-1a over whole code units, begun anew for each seed. */
function hash(text: string, seed: number): string {
  let value = Math.imul(2_166_136_261 ^ seed, 16_777_619);
  for (let place = 0; place < text.length; place++) {
    value = Math.imul(value ^ text.charCodeAt(place), 16_777_619);
  }
  return (value >>> 0).toString(16).padStart(8, '0');
}
