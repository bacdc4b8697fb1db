/**
 * Changes of record lists, in the store and in the storage. Each gives a new list in which untouched rows keep their
 * identity, or the same list when there is nothing to change, and hands on the groupings that
 * `rowsBy` made, so that a change costs the row it touches and not the squad.
 */

interface Row {
  id: string;
}

/** What an edit took out of a list and what it put in; a row that it changed stands in both. */
export interface RowChanges<Item = Row> {
  removed: readonly Item[];
  added: readonly Item[];
}

type Groups = Map<unknown, readonly Row[]>;

/** For each list the rows by the value of a field; made when first asked for. */
const groupings = new WeakMap<readonly Row[], Map<string, Groups>>();

const none: readonly never[] = [];

/** So many rows are quicker to find one by one than by a walk over the whole list. */
const FEW = 16;

/** The rows whose field has the value, in list order; the same list again until one of them changes. */
export function rowsBy<Item extends Row, Field extends keyof Item & string>(
  rows: readonly Item[],
  field: Field,
  value: Item[Field] | null | undefined,
): readonly Item[] {
  let byField = groupings.get(rows);
  if (!byField) {
    byField = new Map();
    groupings.set(rows, byField);
  }
  let groups = byField.get(field);
  if (!groups) {
    groups = groupRows(rows, field);
    byField.set(field, groups);
  }
  return (groups.get(value) as readonly Item[] | undefined) ?? none;
}

function groupRows<Item extends Row>(rows: readonly Item[], field: keyof Item): Groups {
  const groups = new Map<unknown, Item[]>();
  for (const row of rows) {
    const group = groups.get(row[field]);
    if (group) group.push(row);
    else groups.set(row[field], [row]);
  }
  return groups;
}

export function appendRows<Item extends Row>(rows: Item[], added: readonly Item[]): Item[] {
  if (added.length === 0) return rows;
  const next = rows.concat(added);
  handOn(rows, next, (groups, field) => {
    for (const row of added) {
      const value = row[field as keyof Item];
      groups.set(value, [...(groups.get(value) ?? none), row]);
    }
    return true;
  });
  return next;
}

/** The record with the patch laid over it, or the record itself when that would change nothing. */
export function withPatch<Item extends object>(record: Item, patch: Partial<Item>): Item {
  const fields = Object.keys(patch) as (keyof Item)[];
  return fields.every((field) => Object.is(record[field], patch[field]))
    ? record
    : { ...record, ...patch };
}

/** Lays the patch over every row that the test picks. */
export function patchRows<Item extends Row>(
  rows: Item[],
  isPicked: (row: Item) => boolean,
  patch: Partial<Item> | ((row: Item) => Item),
): Item[] {
  const changed = new Map<Item, Item>();
  for (const row of rows) {
    if (!isPicked(row)) continue;
    const patched = typeof patch === 'function' ? patch(row) : withPatch(row, patch);
    if (patched !== row) changed.set(row, patched);
  }
  return replaceRows(rows, changed);
}

/** Puts each new row in the place of its old one. */
export function replaceRows<Item extends Row>(
  rows: Item[],
  changed: ReadonlyMap<Item, Item>,
): Item[] {
  if (changed.size === 0) return rows;
  const areMany = changed.size > FEW;
  const next = areMany ? rows.map((row) => changed.get(row) ?? row) : [...rows];
  // The newest rows stand at the end, and they are the ones that change.
  if (!areMany) for (const [row, patched] of changed) next[next.lastIndexOf(row)] = patched;
  handOn(rows, next, (groups, field) => {
    const touched = new Set<unknown>();
    for (const [row, patched] of changed) {
      const value = row[field as keyof Item];
      // A row that changes its group would need its place there: group anew.
      if (value !== patched[field as keyof Item]) return false;
      touched.add(value);
    }
    for (const value of touched) {
      const group = groups.get(value) ?? none;
      groups.set(
        value,
        group.map((row) => changed.get(row as Item) ?? row),
      );
    }
    return true;
  });
  return next;
}

export function patchRow<Item extends Row>(rows: Item[], id: string, patch: Partial<Item>): Item[] {
  return patchRows(rows, (row) => row.id === id, patch);
}

/** Lays the row over the first one that the test picks, or appends it when there is none. */
export function putRow<Item extends Row>(
  rows: Item[],
  isPicked: (row: Item) => boolean,
  row: Item,
): Item[] {
  const stored = rows.find(isPicked);
  return stored ? patchRows(rows, (other) => other === stored, row) : appendRows(rows, [row]);
}

export function dropRows<Item extends Row>(
  rows: Item[],
  isDropped: (row: Item) => boolean,
): Item[] {
  return withoutRows(rows, new Set(rows.filter(isDropped)));
}

/** The same for rows that are known already: a few of them cost no look at all the others. */
export function withoutRows<Item extends Row>(rows: Item[], dropped: ReadonlySet<Item>): Item[] {
  if (dropped.size === 0) return rows;
  const next = dropped.size > FEW ? rows.filter((row) => !dropped.has(row)) : [...rows];
  if (next.length === rows.length) {
    for (const row of dropped) next.splice(next.indexOf(row), 1);
  }
  handOn(rows, next, (groups, field) => {
    const touched = new Set([...dropped].map((row) => row[field as keyof Row] as unknown));
    for (const value of touched) {
      const left = (groups.get(value) ?? none).filter((row) => !dropped.has(row as Item));
      if (left.length > 0) groups.set(value, left);
      else groups.delete(value);
    }
    return true;
  });
  return next;
}

export function dropRow<Item extends Row>(rows: Item[], id: string): Item[] {
  return dropRows(rows, (row) => row.id === id);
}

/**
 * Lays over this list what was changed in another copy of it. Rows match by their ids, and are looked
 * up among those with the same value of the field.
 */
export function takeOver<Item extends Row>(
  rows: Item[],
  { removed, added }: RowChanges<Item>,
  field: keyof Item & string = 'id',
): Item[] {
  if (rows.length === 0) return appendRows(rows, added);
  const find = (row: Item) => rowsBy(rows, field, row[field]).find(({ id }) => id === row.id);
  const found = new Set<Item>();
  const changed = new Map<Item, Item>();
  const appended: Item[] = [];
  for (const row of added) {
    const old = find(row);
    if (old) found.add(old);
    if (!old) appended.push(row);
    else if (old !== row) changed.set(old, row);
  }
  const dropped = new Set<Item>();
  for (const row of removed) {
    const old = find(row);
    if (old && !found.has(old)) dropped.add(old);
  }
  return appendRows(replaceRows(withoutRows(rows, dropped), changed), appended);
}

/** Changes the list itself, so that a few rows cost no copy of all: only for one that nobody else holds. */
export function changeInPlace<Item extends Row>(
  rows: Item[],
  { removed, added }: RowChanges<Item>,
): void {
  // The newest rows stand at the end, and they are the ones that change.
  for (const row of removed) rows.splice(rows.lastIndexOf(row), 1);
  rows.push(...added);
  for (const [field, groups] of groupings.get(rows) ?? []) {
    regroup(groups, field as keyof Item, removed, added);
  }
}

function regroup<Item extends Row>(
  groups: Groups,
  field: keyof Item,
  removed: readonly Item[],
  added: readonly Item[],
): void {
  for (const row of removed) {
    const left = (groups.get(row[field]) ?? none).filter((other) => other !== row);
    if (left.length > 0) groups.set(row[field], left);
    else groups.delete(row[field]);
  }
  for (const row of added) groups.set(row[field], [...(groups.get(row[field]) ?? none), row]);
}

/** Moves the groupings to the list that follows; whoever still holds the old one groups anew. */
function handOn(
  from: readonly Row[],
  to: readonly Row[],
  update: (groups: Groups, field: string) => boolean,
): void {
  const byField = groupings.get(from);
  if (!byField) return;
  groupings.delete(from);
  for (const [field, groups] of byField) if (!update(groups, field)) byField.delete(field);
  groupings.set(to, byField);
}
