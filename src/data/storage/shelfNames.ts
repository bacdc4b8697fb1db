/**
 * What a row of a shelf holds: edits since the rows before it, the whole shelf, or the whole shelf as part
 * of a write of all shelves.
 */
export type RowForm = '' | 'w' | 'a';

export interface ShelfRow {
  /** Where the pieces of its text lie, in order. */
  keys: string[];
  /** The length of its text, as soon as it is known. */
  size: number;
}

export const SHELF_MARK = '#shelf#';
const ROW = /^(.*)#(\d+)([wa]?)\.(\d+)$/;
const HEAD = /^@@shelves:(\d+)@@$/;

/** Stands under the key of a list that lies on shelves, and names the latest write of all of them together. */
export const headFor = (wholeWrite: number) => `@@shelves:${wholeWrite}@@`;

/** Null for a list that lies there itself, or nowhere. */
export function parseHead(text: string | null | undefined): number | null {
  const match = text && text.length < 100 ? HEAD.exec(text) : null;
  return match && Number(match[1]);
}

/** The list that the row belongs to. */
export const listOfRow = (name: string) => name.split(SHELF_MARK)[0]!;

export const isShelfRow = (name: string) => name.includes(SHELF_MARK);

export function shelfRowName(
  key: string,
  { shelf, write, form }: { shelf: string; write: number; form: RowForm },
  piece: number,
): string {
  return `${key}${SHELF_MARK}${shelf}#${write}${form}.${piece}`;
}

interface ShelfListing {
  /** By shelf the rows that count, oldest first. */
  shelves: Map<string, ShelfRow[]>;
  /** The names of all others. */
  outdated: string[];
  /** The number of the last write, also of one that failed. */
  lastWrite: number;
}

/** A write of all shelves may take several steps, so that its rows count as soon as the head names it. */
export function listShelves(
  names: readonly string[],
  key: string,
  wholeWrite: number,
): ShelfListing {
  const prefix = key + SHELF_MARK;
  const rows = new Map<string, ShelfRow & { shelf: string; write: number; form: string }>();
  const outdated: string[] = [];
  let lastWrite = wholeWrite;
  for (const name of names) {
    const match = name.startsWith(prefix) && ROW.exec(name.slice(prefix.length));
    if (!match) continue;
    const [, shelf = '', number, form = '', piece] = match;
    const write = Number(number);
    lastWrite = Math.max(lastWrite, write);
    if (form === 'a' ? write !== wholeWrite : write <= wholeWrite) {
      outdated.push(name);
      continue;
    }
    const id = `${write}#${shelf}`;
    const row = rows.get(id) ?? { shelf, write, form, keys: [], size: 0 };
    row.keys[Number(piece)] = name;
    rows.set(id, row);
  }
  const shelves = new Map<string, ShelfRow[]>();
  for (const { shelf, form, keys, size } of [...rows.values()].sort((a, b) => a.write - b.write)) {
    const earlier = shelves.get(shelf) ?? [];
    if (form !== '') outdated.push(...earlier.splice(0).flatMap((older) => older.keys));
    shelves.set(shelf, [...earlier, { keys, size }]);
  }
  return { shelves, outdated, lastWrite };
}
