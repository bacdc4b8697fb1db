/**
 * Narrows unknown values and parsed text to plain JSON objects.
 */
export type JsonObject = Record<string, unknown>;

export function isJsonObject(value: unknown): value is JsonObject {
  // `typeof` says 'object' for null and arrays too, hence three checks.
  return value !== null && typeof value === 'object' && !Array.isArray(value);
}

/** Null for text that holds anything else. */
export function parseJsonObject(text: string): JsonObject | null {
  try {
    const value: unknown = JSON.parse(text);
    return isJsonObject(value) ? value : null;
  } catch {
    return null;
  }
}
