import type { RowChanges } from '../rows';

/** From `index` on, `removed` rows give way to the rows `added`; indexes count in the new list. */
export type ListEdit = [index: number, removed: number, added: unknown[]];

// Beyond this many rows the two lists are strangers, and the whole list is written instead.
const MAX_SHIFT = 2000;

/**
 * What turns the old list into the new one, or null when they have too little in common. Rows
 * count as unchanged when they are the same objects, so the cost is one walk over the references.
 */
export function diffLists(
  before: readonly unknown[],
  after: readonly unknown[],
): ListEdit[] | null {
  const edits: ListEdit[] = [];
  let from = 0;
  let to = 0;
  while (from < before.length || to < after.length) {
    if (from < before.length && to < after.length && before[from] === after[to]) {
      from += 1;
      to += 1;
      continue;
    }
    const gap = nextMeeting(before, after, from, to);
    if (!gap) return null;
    edits.push([to, gap.removed, after.slice(to, to + gap.added)]);
    from += gap.removed;
    to += gap.added;
  }
  return edits;
}

/** How many rows to drop and to add until both lists go on with the same row, or both end. */
function nextMeeting(
  before: readonly unknown[],
  after: readonly unknown[],
  from: number,
  to: number,
): { removed: number; added: number } | null {
  const removedLeft = before.length - from;
  const addedLeft = after.length - to;
  const reach = Math.min(MAX_SHIFT, Math.max(removedLeft, addedLeft));
  for (let shift = 1; shift <= reach; shift += 1) {
    const isBeforeSpent = shift >= removedLeft;
    const isAfterSpent = shift >= addedLeft;
    if (!isBeforeSpent && !isAfterSpent && before[from + shift] === after[to + shift]) {
      return { removed: shift, added: shift };
    }
    if (!isBeforeSpent && addedLeft > 0 && before[from + shift] === after[to]) {
      return { removed: shift, added: 0 };
    }
    if (!isAfterSpent && removedLeft > 0 && before[from] === after[to + shift]) {
      return { removed: 0, added: shift };
    }
  }
  const canSpendBoth = Math.max(removedLeft, addedLeft) <= MAX_SHIFT;
  return canSpendBoth ? { removed: removedLeft, added: addedLeft } : null;
}

/** The rows behind the edits; of two lists that are strangers, what only one of them has. */
export function changedRows(
  before: readonly unknown[],
  after: readonly unknown[],
  edits: readonly ListEdit[] | null,
): RowChanges {
  const changes = { removed: [] as unknown[], added: [] as unknown[] };
  if (edits) {
    for (const [index, count, rows] of edits) {
      const start = index + changes.removed.length - changes.added.length;
      changes.removed.push(...before.slice(start, start + count));
      changes.added.push(...rows);
    }
  } else {
    const [old, now] = [new Set(before), new Set(after)];
    changes.removed = before.filter((row) => !now.has(row));
    changes.added = after.filter((row) => !old.has(row));
  }
  return changes as RowChanges;
}

/** Replays logged edits, oldest first. */
export function applyEdits(list: readonly unknown[], log: readonly ListEdit[][]): unknown[] {
  const rows = [...list];
  for (const edits of log) {
    for (const [index, removed, added] of edits) rows.splice(index, removed, ...added);
  }
  return rows;
}
