/** Of the values that are there and can be read. */
export function meanOf(values: readonly (number | null | undefined)[]): number | null {
  const known = values
    .filter((value) => value != null && String(value).trim() !== '')
    .map(Number)
    .filter(Number.isFinite);
  return known.length > 0 ? known.reduce((sum, value) => sum + value, 0) / known.length : null;
}
