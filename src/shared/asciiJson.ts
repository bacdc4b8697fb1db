/**
 * JSON text with all letters outside ASCII escaped: a single one would double the memory of the whole text,
 * and halve the speed of sending, storing and reading it.
 */
export function asciiJson(json: string): string {
  return json.replace(
    /[\u0080-\uffff]/g,
    (unit) => `\\u${unit.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
}
