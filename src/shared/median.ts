/** Of an even number of values the mean of the middle two; 0 of none. */
export function median(values: readonly number[]): number {
  if (values.length === 0) return 0;
  const sorted = [...values].sort((a, b) => a - b);
  const middle = (sorted.length - 1) / 2;
  return (sorted[Math.floor(middle)]! + sorted[Math.ceil(middle)]!) / 2;
}

/** From the median distance to a standard deviation. */
const DEVIATION_SCALE = 1.4826;

/** What a standard deviation would be, but for single values far out. */
export function medianDeviation(values: readonly number[], middle = median(values)): number {
  return DEVIATION_SCALE * median(values.map((value) => Math.abs(value - middle)));
}
