const sorted = new WeakMap<readonly object[], unknown[]>();

/** Sorted once for each list, whoever asks; as the lists of `rowsBy` stay the same until a row changes. */
export function newestFirst<Row extends object>(
  rows: readonly Row[],
  timeOf: (row: Row) => string | number,
  asShown: (row: Row) => Row = (row) => row,
): Row[] {
  const known = sorted.get(rows);
  if (known) return known as Row[];
  const timed = rows.map(asShown).map((row) => ({ row, time: timeOf(row) }));
  timed.sort((a, b) => (a.time < b.time ? 1 : a.time > b.time ? -1 : 0));
  const result = timed.map(({ row }) => row);
  sorted.set(rows, result);
  return result;
}
