/** "12a" is the number 12; what doesn't begin with a number comes last. */
export function compareBibs(one: string, other: string): number {
  const [first, second] = [Number.parseInt(one, 10), Number.parseInt(other, 10)];
  if (Number.isNaN(first) !== Number.isNaN(second)) return Number.isNaN(first) ? 1 : -1;
  return first - second || one.localeCompare(other);
}
