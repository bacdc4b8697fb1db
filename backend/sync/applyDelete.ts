import { bothTexts, freeTexts } from '@/shared/bothTexts';
import type { SyncReason } from '@/shared/syncConflict';
import { contentsOf } from './contents';
import { endShare } from './endShare';
import { rulesOf } from './kinds/rulesOf';
import type { Push, Refusal } from './push';
import type { Item, RecordKind } from './recordKinds';
import { recordKey, type StoredRecord } from './records';
import { refusalFor } from './rights';
import { asGivenWay } from './twins';

/** A device's delete; what the user may not delete, or others have changed, stays, and the device gets it back. */
export async function applyDelete(
  push: Push,
  kind: RecordKind,
  item: Item,
): Promise<Refusal | null> {
  const stored = push.find(kind, item.id);
  if (!stored && isImport(item)) return buryUnknown(push, kind, item);
  if (!stored || stored.deleted_at) return null;
  const refusal = push.kept.isAbove(stored)
    ? 'ignored'
    : refusalFor(kind, push.access, stored, stored, true);
  if (refusal === 'ends_share') {
    await applyLastEdit(push, kind, item, stored);
    push.left.push(stored.scope);
    await endShare(push, stored);
  }
  const reason =
    refusal ?? (push.wasChangedElsewhere(stored, item) ? conflictOn(push, stored) : null);
  if (reason) await giveBack(push, kind, stored);
  else if (!(await rulesOf(kind).leave?.(push, stored))) {
    await push.records.bury(item.gave_way ? asGivenWay(stored) : stored);
  }
  if (reason === 'ends_share' || reason === 'ignored') return null;
  if (reason) push.kept.add(stored);
  // Nobody wanted it deleted, and nobody is asked.
  const isSettled = item.gave_way && reason === 'modified_on_server';
  return reason && !isSettled ? { reason } : null;
}

/** Only of an import that the server has never seen does a device tell more than the id; temperatures have no source id. */
const isImport = ({ health_source_id, source }: Item) =>
  Boolean(health_source_id) || source === 'health_connect';

/** An import that was deleted before it was ever sent: no other phone shall bring it. */
async function buryUnknown(
  push: Push,
  kind: RecordKind,
  { deleted, ...item }: Item,
): Promise<null> {
  // Corrected or not, it takes no place from what was entered elsewhere.
  await push.applyUpsert(kind, { ...item, source: 'health_connect' });
  const record = push.records.find(kind.type, item.id);
  if (record && !record.deleted_at) await push.records.bury(record);
  return null;
}

/** Devices send along what the user had changed before. Whoever has left is asked no questions: of two texts both stay. */
async function applyLastEdit(
  push: Push,
  kind: RecordKind,
  { deleted, ...item }: Item,
  { data }: StoredRecord,
): Promise<void> {
  const isEdited = Object.keys(contentsOf(item)).some((field) => field !== 'id');
  if (!isEdited) return;
  const refusal = await push.apply(kind, { ...data, ...item });
  const texts = refusal?.fields?.filter((field) => freeTexts.has(field)) ?? [];
  if (texts.length === 0) return;
  const present = push.records.find(kind.type, item.id)!;
  const both = texts.map((field) => [
    field,
    bothTexts(String(present.data[field] ?? ''), String(item[field] ?? '')),
  ]);
  const { id, revision } = present;
  await push.apply(kind, { ...present.data, ...Object.fromEntries(both), id, revision });
}

/** Nobody is asked about a version that can't be shown for now. */
function conflictOn(push: Push, stored: StoredRecord): SyncReason {
  const isPaused = push.access.levelOn(stored) === 'paused';
  return isPaused ? 'processing_restricted' : 'modified_on_server';
}

/** The device dropped its copy of a record that stays. */
async function giveBack(push: Push, kind: RecordKind, stored: StoredRecord): Promise<void> {
  const dropped = await rulesOf(kind).giveBack?.(push, stored);
  for (const { type, id } of [stored, ...(dropped ?? [])]) push.shown.add(recordKey(type, id));
}
