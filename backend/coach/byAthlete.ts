/** Gives the rows of an athlete. */
export function byAthlete<Row extends { athlete_id: string }>(rows: readonly Row[]) {
  const lists = Map.groupBy(rows, ({ athlete_id }) => athlete_id);
  return (id: string): readonly Row[] => lists.get(id) ?? [];
}
