import type { Unstamped } from './changeSet';
import type { PushContext } from './kinds/kindRules';
import { kindOfType } from './recordKinds';
import type { StoredRecord } from './records';

/** Gives the record a new id, together with all that belongs to it: edits under the old one count for it, too. */
export async function takeIn(
  push: PushContext,
  first: StoredRecord,
  id: string,
): Promise<StoredRecord> {
  const { records } = push;
  const children = await records.childrenOf([first]);
  const taken = records.put({ ...first, id, data: { ...first.data, id } });
  for (const child of children) {
    const link = kindOfType.get(child.type)?.parents[0];
    if (link?.type !== first.type || child.parent_id !== first.id) continue;
    records.put({ ...child, parent_id: id, data: { ...child.data, [link.field]: id } });
  }
  giveUp(push, first, id);
  // The device has seen nothing of what it says.
  records.noteUnseen(taken);
  return records.find(first.type, id)!;
}

export function giveUp(
  { records, clock }: PushContext,
  record: Unstamped,
  taken_in_by: string,
): void {
  records.put({ ...record, deleted_at: clock.time, data: { id: record.id, taken_in_by } });
}
