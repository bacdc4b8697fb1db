import type { ChangeSet } from './changeSet';
import { hangsOn } from './keptRecords';
import { type Item, kindOfType, type RecordKind } from './recordKinds';
import { recordKey } from './records';

/**
 * Deletes of athletes and events, and of what hangs on them. Devices leave the rest to the server, and may
 * send along what was written there before: it would be refused, and the user be told of it.
 */
export function leavingItems(
  changes: ReadonlyMap<string, readonly Item[]>,
  records: ChangeSet,
): (kind: RecordKind, item: Item) => boolean {
  const deleted = (['athlete', 'event'] as const).flatMap((type) =>
    (changes.get(kindOfType.get(type)!.list) ?? [])
      .filter((item) => item.deleted)
      .map((item) => recordKey(type, item.id)),
  );
  const gone = new Set(deleted);
  return ({ type }, item) => {
    if (!item.deleted || gone.size === 0) return false;
    if (gone.has(recordKey(type, item.id))) return true;
    const stored = records.find(type, item.id);
    return stored !== undefined && hangsOn(stored, gone);
  };
}
