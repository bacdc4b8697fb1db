/** 0 of no values. */
export function mean(values: readonly number[]): number {
  return values.length === 0 ? 0 : values.reduce((sum, value) => sum + value, 0) / values.length;
}

/** Of the values that are there and can be read. */
export function meanOf(values: readonly (number | null | undefined)[]): number | null {
  const known = values
    .filter((value) => value != null && String(value).trim() !== '')
    .map(Number)
    .filter(Number.isFinite);
  return known.length > 0 ? mean(known) : null;
}

/** Of these values themselves, not of what they are a sample of. */
export function standardDeviation(values: readonly number[]): number {
  const middle = mean(values);
  return Math.sqrt(mean(values.map((value) => (value - middle) ** 2)));
}
