import { appendRows, replaceRows, rowsBy, withoutRows } from '@/data/rows';
import { isTombstone, type WireRecord } from '../wireForms';

export interface StoredRow {
  id: string;
  is_dirty?: boolean;
  revision?: number;
}

/** What of the stored rows must stay. */
export interface KeptRows {
  isKept(id: string): boolean;
  /** Of a row that is not kept as a whole. */
  keptFields?(id: string): readonly string[] | undefined;
  /** The row as it was last edited here: it may have left the device since, and come back now. */
  queuedRow?(id: string): object | undefined;
  /** Else a newer row gives way, too: the server may have lost its own. */
  keepsNewer?: boolean;
}

export interface MergedRows<Row> {
  /** The list itself when nothing changed; rows that did not change are the same objects. */
  rows: readonly Row[];
  deletedIds: ReadonlySet<string>;
  /** The server has something newer of a row that stayed as it is. */
  hasLeftOut: boolean;
  /** Some rows are gone that were here. */
  takesAway: boolean;
}

/**
 * Lays the server's rows over the stored ones. Whoever is kept only gives way to a tombstone. A brief row only
 * says that the server has the record as it is here.
 */
export function mergeRows<Row extends StoredRow>(
  stored: readonly Row[],
  received: readonly WireRecord[],
  { isKept, keptFields, queuedRow, keepsNewer = false }: KeptRows,
): MergedRows<Row> {
  const merged = new Map<string, Row | null>();
  const storedWith = (id: string) => (stored.length > 0 ? rowsBy<Row, 'id'>(stored, 'id', id) : []);
  const deletedIds = new Set<string>();
  let hasLeftOut = false;
  for (const row of received) {
    const id = row.id as string;
    if (isTombstone(row)) {
      deletedIds.add(id);
      merged.set(id, null);
      continue;
    }
    const old = merged.has(id) ? merged.get(id) : storedWith(id)[0];
    if (isKept(id)) {
      hasLeftOut ||= old?.revision === undefined || old.revision !== row.revision;
      continue;
    }
    if (keepsNewer && (old?.revision ?? 0) > Number(row.revision)) continue;
    const { is_brief, ...news } = row;
    if (is_brief && !old) {
      hasLeftOut = true;
      continue;
    }
    const fields = keptFields?.(id);
    const edited = old ?? queuedRow?.(id);
    // With the revision it was edited at: the server goes on seeing two edits of these fields.
    const stays = fields && edited ? pick(edited, [...fields, ...editStamps]) : { is_dirty: false };
    const next = { ...old, ...news, ...stays } as Row;
    if (!old || !isSameRow(old, next)) merged.set(id, next);
  }
  return { ...layOver(stored, merged, storedWith), deletedIds, hasLeftOut };
}

/** Null stands for a row that has gone. */
function layOver<Row extends StoredRow>(
  stored: readonly Row[],
  merged: ReadonlyMap<string, Row | null>,
  storedWith: (id: string) => readonly Row[],
): Pick<MergedRows<Row>, 'rows' | 'takesAway'> {
  const dropped = new Set<Row>();
  const changed = new Map<Row, Row>();
  const added: Row[] = [];
  for (const [id, row] of merged) {
    const [old, ...repeated] = storedWith(id);
    for (const each of repeated) dropped.add(each);
    if (row && old) changed.set(old, row);
    else if (row) added.push(row);
    else if (old) dropped.add(old);
  }
  const rows = appendRows(replaceRows(withoutRows(stored as Row[], dropped), changed), added);
  return { rows, takesAway: dropped.size > 0 };
}

const editStamps = ['revision', 'is_dirty', 'synced_at'];

const pick = (row: object, fields: readonly string[]) =>
  Object.fromEntries(Object.entries(row).filter(([field]) => fields.includes(field)));

/** `merged` has all fields of the old row. */
export function isSameRow(old: object, merged: object): boolean {
  const fields = old as Record<string, unknown>;
  return Object.entries(merged).every(([field, value]) => {
    if (fields[field] === value) return true;
    const isObject = typeof value === 'object' && value !== null;
    return isObject && JSON.stringify(fields[field]) === JSON.stringify(value);
  });
}
