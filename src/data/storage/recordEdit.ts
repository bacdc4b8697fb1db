import { generateId } from '@/shared/ids';
import type { SyncedRecord } from '@/shared/records';
import { deleteWithChildren } from './cascadingDeletes';
import type { RecordCollection, RecordOf } from './collections';
import type { Draft } from './draft';
import { isSameValue } from './formerRows';
import { appendRecord, now, patchRecord, type RecordPatch } from './recordChanges';

/** What a form hands over to be stored; the same again when it is tried once more. */
export type RecordEdit<Row, Values> = {
  /** A new record keeps its id through all attempts, so that none makes a second one. */
  id: string;
  /** Of the user who saves it. */
  userId: string;
} & (
  | {
      /** The record as the user saw it. */
      shown: Row;
      /** Only what the user changed: the rest may have been edited elsewhere meanwhile. */
      changes: Partial<Values>;
    }
  | {
      /** There is none: a record is to be made. */
      shown?: undefined;
      /** With what the form doesn't hold of a deleted record in whose place this one comes. */
      changes: Values & Partial<Row>;
    }
);

/** The record that was to be changed has been deleted meanwhile. */
export class RecordGone extends Error {
  constructor() {
    super('The record is gone');
  }
}

/** `rest` is what a new record needs besides the form's values. */
export async function writeEdit<Name extends RecordCollection, Values extends object>(
  draft: Draft,
  name: Name,
  edit: RecordEdit<RecordOf<Name>, Values>,
  rest: Omit<RecordOf<Name>, keyof SyncedRecord | keyof Values>,
): Promise<void> {
  const { id, shown, changes } = edit;
  const updated_at = now();
  if (!shown) {
    const stamps = { id, created_at: updated_at, updated_at };
    await appendRecord(draft, name, { ...rest, ...changes, ...stamps } as object as RecordOf<Name>);
    return;
  }
  if (!(await draft.rows(name)).some((row) => row.id === id)) throw new RecordGone();
  if (Object.keys(changes).length === 0) return;
  const patch = { ...changes, updated_at } as RecordPatch<Name>;
  await patchRecord(draft, name, id, patch, { shown });
}

/**
 * The rows of a form's record, like the activities of a diary entry: writes what the user did to
 * them since they were `before`, and leaves alone what came or changed meanwhile. `link` holds them
 * to their record.
 */
export async function writeRows<Name extends RecordCollection>(
  draft: Draft,
  name: Name,
  link: RecordPatch<Name>,
  rows: readonly RecordOf<Name>[],
  before: readonly RecordOf<Name>[] = [],
): Promise<void> {
  const removed = new Map(before.map((row) => [row.id, row]));
  for (const row of rows) {
    const shown = removed.get(row.id);
    removed.delete(row.id);
    const changes = shown ? changedFields(row, shown) : row;
    if (Object.keys(changes).length === 0) continue;
    const updated_at = now();
    const patch = { ...changes, updated_at } as RecordPatch<Name>;
    if (shown && (await patchRecord(draft, name, row.id, patch, { shown }))) continue;
    // The server refuses the id of one that was deleted elsewhere.
    const id = shown ? generateId() : row.id;
    await appendRecord(draft, name, { ...row, ...link, id, updated_at, revision: undefined });
  }
  for (const id of removed.keys()) await deleteWithChildren(draft, name, id);
}

/** Those of the values that differ from the former ones; a missing one is the same as null. */
export function changedFields<Values extends object>(
  values: Values,
  before: Values,
): Partial<Values> {
  const changed = Object.entries(values).filter(
    ([name, value]) => !isSameValue(value, before[name as keyof Values]),
  );
  return Object.fromEntries(changed) as Partial<Values>;
}
