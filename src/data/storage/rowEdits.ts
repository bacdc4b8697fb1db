import { changeInPlace, type RowChanges } from '../rows';

interface Row {
  id: string;
}

/** Stands in a draft for a long list of which a few rows change. */
export class RowEdits<Item extends Row = Row> {
  constructor(
    private readonly rows: Item[],
    readonly changes: RowChanges<Item>,
  ) {}

  /** The changed list; the old one stays. */
  result(): Item[] {
    const removed = new Set(this.changes.removed);
    return [...this.rows.filter((row) => !removed.has(row)), ...this.changes.added];
  }

  /** The write stands: the list itself follows. */
  settle(): Item[] {
    changeInPlace(this.rows, this.changes);
    return this.rows;
  }
}
