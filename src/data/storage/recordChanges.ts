import { normalizeEquipmentClickValue } from '@/features/equipment/model/clickValue';
import type { Equipment } from '@/features/equipment/model/equipment';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import { type RecordKind, recordKinds } from '@/shared/recordKinds';
import type { SyncedRecord } from '@/shared/records';
import { appendRows, replaceRows, rowsBy } from '../rows';
import {
  type CollectionName,
  type CollectionRow,
  collectionsWithRepeatedIds,
  type RecordCollection,
  type RecordOf,
} from './collections';
import type { Draft } from './draft';
import { formerRows, isSameValue, partsOfWeeks, rowStamps } from './formerRows';
import type { FormerValues, PendingChange } from './pendingChange';

/** How a local edit changes one record and what it queues for the server. */

export type RecordPatch<Name extends RecordCollection> = Partial<RecordOf<Name>>;

export const now = () => new Date().toISOString();

/** `is_dirty` false comes from the server's side: the record is stored and nothing is queued. */
export function isLocalEdit({ is_dirty }: { is_dirty?: boolean | null }): boolean {
  return is_dirty === undefined || Boolean(is_dirty);
}

export function queueRecord(
  draft: Draft,
  type: string,
  action: PendingChange['action'],
  record: { id: string },
  former?: FormerValues,
): void {
  draft.queue({ type, action, id: record.id, data: { ...record }, ...(former && { former }) });
}

/**
 * The server needs to know which state of the record the user saw when deleting it. One that only `gave_way` stays
 * unasked where others have changed it, and may be imported again.
 */
export function queueDelete(
  draft: Draft,
  type: string,
  { id, revision }: { id: string; revision?: number },
  more: object = {},
): void {
  const data = { ...more, id, deleted: true, ...(revision !== undefined && { revision }) };
  draft.queue({ type, action: 'delete', id, data });
}

/** A record written over an older copy still stems from the server state that the copy had. */
function withRevision<Row extends Partial<SyncedRecord>>(row: Row, older: Row | undefined): Row {
  return row.revision === undefined && older?.revision !== undefined && older.id === row.id
    ? { ...row, revision: older.revision }
    : row;
}

/** A new record: in the few lists that keep repeated ids it never replaces another one. */
export async function appendRecord<Name extends RecordCollection>(
  draft: Draft,
  name: Name,
  record: RecordOf<Name>,
): Promise<void> {
  const isSame = collectionsWithRepeatedIds.has(name) ? () => false : undefined;
  const stamped = { ...record, is_dirty: true, synced_at: null };
  const { row } = await putRecord(draft, name, stamped, isSame);
  queueRecord(draft, recordKinds[name].type, 'create', row);
}

/** Puts the row in the place of the one it replaces, else at the end. */
export async function putRecord<Name extends RecordCollection>(
  draft: Draft,
  name: Name,
  record: RecordOf<Name>,
  isReplacedBy?: (row: RecordOf<Name>) => boolean,
): Promise<{ row: RecordOf<Name>; isReplaced: boolean }> {
  const rows = (await draft.rows(name)) as RecordOf<Name>[];
  const found = isReplacedBy
    ? rows.find(isReplacedBy)
    : (rowsBy(rows, 'id', record.id)[0] as RecordOf<Name> | undefined);
  const row = stored(name, withRevision(record, found));
  draft.setRows(name, found ? replaceRows(rows, new Map([[found, row]])) : appendRows(rows, [row]));
  return { row, isReplaced: found !== undefined };
}

function stored<Name extends RecordCollection>(name: Name, row: RecordOf<Name>): RecordOf<Name> {
  return name === 'equipment'
    ? (normalizeEquipmentClickValue(row as Equipment) as RecordOf<Name>)
    : row;
}

export async function upsertRecord<Name extends RecordCollection>(
  draft: Draft,
  name: Name,
  record: RecordOf<Name>,
): Promise<void> {
  const { row, isReplaced } = await putRecord(draft, name, record);
  queueRecord(draft, recordKinds[name].type, isReplaced ? 'update' : 'create', row);
}

interface OfDay {
  athlete_id: string;
  date: string;
}

export const isOfSameDay = (one: OfDay) => (other: OfDay) =>
  other.athlete_id === one.athlete_id && other.date === one.date;

/** In the place of the athlete's record of that day. */
export async function putRecordOfDay<Name extends 'dailySleeps' | 'femaleCycleBbt'>(
  draft: Draft,
  name: Name,
  record: RecordOf<Name>,
): Promise<void> {
  const isSame = isOfSameDay(record);
  const stored = (await draft.rows(name)).find(isSame);
  const stamped = { ...record, is_dirty: true, synced_at: null };
  const { row, isReplaced } = await putRecord(draft, name, stamped, isSame);
  // Else the next full pull would bring the old record back as a second one.
  if (stored && stored.id !== record.id) queueDelete(draft, recordKinds[name].type, stored);
  queueRecord(draft, recordKinds[name].type, isReplaced ? 'update' : 'create', row);
}

interface PatchOptions<Row> {
  /** The record as the user saw it when making the edit. */
  shown?: Row;
  updatedAt?: (isDirty: boolean, before: Row) => string | undefined;
}

/** Lays the patch over the record, and tells whether it was there. */
export async function patchRecord<Name extends RecordCollection>(
  draft: Draft,
  name: Name,
  id: string,
  patch: RecordPatch<Name>,
  { shown, updatedAt }: PatchOptions<RecordOf<Name>> = {},
): Promise<boolean> {
  const before = (await draft.rows(name)).find((row) => row.id === id);
  if (!before) return false;
  const isDirty = isLocalEdit(patch);
  const patched: RecordOf<Name> = { ...before, ...patch, is_dirty: isDirty };
  // Another device's edit of the same field has arrived since: the server shall ask the user.
  if (shown && isWrittenOver(patch, shown, before)) patched.revision = shown.revision ?? 0;
  if (isDirty && !('synced_at' in patch)) patched.synced_at = null;
  if (updatedAt) patched.updated_at = updatedAt(isDirty, before);
  const { row } = await putRecord(draft, name, patched);
  if (!isDirty) return true;
  const { type }: RecordKind = recordKinds[name];
  queueRecord(draft, type, 'update', row, formerValues(name, patch, shown ?? before));
  return true;
}

/** Of the fields that the patch changes, what they said before. */
export function formerValues<Row extends object>(
  name: RecordCollection,
  patch: Partial<Row>,
  before: Row,
): FormerValues {
  const isPlan = name === 'trainingPlans';
  const changed = (Object.keys(patch) as (keyof Row & string)[]).filter(
    (field) =>
      !rowStamps.has(field) &&
      // They are compared row by row below.
      !(isPlan && field === 'weeks') &&
      !isSameValue(patch[field], before[field]),
  );
  const former = Object.fromEntries(changed.map((field) => [field, [before[field] ?? null]]));
  if (!isPlan) return former;
  // It follows from the weeks, which others may add, too.
  delete former.end_date;
  const [old, next] = [before, { ...before, ...patch }] as Pick<TrainingPlan, 'weeks'>[];
  // Also when no week was touched: without them the plan would count as a whole.
  return { ...former, weeks: formerRows(partsOfWeeks(old!.weeks), partsOfWeeks(next!.weeks)) };
}

function isWrittenOver<Row>(patch: Partial<Row>, shown: Row, stored: Row): boolean {
  return (Object.keys(patch) as (keyof Row & string)[]).some(
    (field) => !rowStamps.has(field) && !isSameValue(shown[field], stored[field]),
  );
}

/** Takes the rows out of their collection and gives them back. */
export async function takeOutRows<Name extends CollectionName>(
  draft: Draft,
  name: Name,
  isTaken: (row: CollectionRow<Name>) => boolean,
): Promise<CollectionRow<Name>[]> {
  const taken: CollectionRow<Name>[] = [];
  const left = (await draft.rows(name)).filter((row) => {
    if (!isTaken(row)) return true;
    taken.push(row);
    return false;
  });
  if (taken.length > 0) draft.setRows(name, left);
  return taken;
}
