/**
 * Things that may not fit side by side go into two lines of about the same length, so that none stands
 * alone. Each line is a row that grows; they stand in a row that wraps. Three are few, and five as good
 * as a scale, which stays together.
 */
export function balancedLines<Item>(items: readonly Item[]): (readonly Item[])[] {
  if (items.length < 4 || items.length === 5) return [items];
  const middle = Math.ceil(items.length / 2);
  return [items.slice(0, middle), items.slice(middle)];
}
