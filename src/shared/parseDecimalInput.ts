/**
 * The number that a typed text begins with, with a decimal comma or point: "7,5 km" is 7.5. Null when
 * it begins with none.
 */
export function parseDecimalInput(text: string | null | undefined): number | null {
  const number = Number.parseFloat((text ?? '').replace(',', '.'));
  return Number.isFinite(number) ? number : null;
}

/** The same where a slip must not pass: only a unit may follow, so that "61 5" is no 61. */
export function parseMeasurement(text: string): number | null {
  const [, number] = /^\s*(-?(?:\d+[.,]?\d*|[.,]\d+))\D*$/.exec(text) ?? [];
  return parseDecimalInput(number);
}
