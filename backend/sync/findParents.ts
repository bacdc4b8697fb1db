import type { SyncReason } from '@/shared/syncConflict';
import type { PushContext } from './kinds/kindRules';
import { rulesOf } from './kinds/rulesOf';
import type { Item, Parent, RecordKind } from './recordKinds';
import type { StoredRecord } from './records';
import { seesParent } from './rights';

type Found = StoredRecord | undefined;

/**
 * In the order of the kind; the reason for a refusal where one is missing. The item loses the name of a parent that
 * it outlives.
 */
export function findParents(
  push: PushContext,
  kind: RecordKind,
  item: Item,
  stored: StoredRecord | undefined,
): Found[] | SyncReason {
  const parents = kind.parents.map((parent) => findParent(push, kind, parent, item, stored));
  const missing = kind.parents.find((_, index) => parents[index] === 'missing');
  return missing ? missing.reason : (parents as Found[]);
}

/** What the user can't see is not there. */
function findParent(
  { access, records }: PushContext,
  kind: RecordKind,
  { field, type, isOptional, isOutlived }: Parent,
  item: Item,
  stored: StoredRecord | undefined,
): Found | 'missing' {
  const parent = records.find(type, item[field]);
  if (isOptional && (!item[field] || item[field] === stored?.data[field])) return parent;
  if (isOutlived && parent?.deleted_at) {
    item[field] = null;
    return undefined;
  }
  if (!parent || parent.deleted_at) return 'missing';
  if (seesParent(kind, access, parent, item)) return parent;
  if (isOutlived && rulesOf(kind).outlivesShares) {
    item[field] = null;
    return undefined;
  }
  return 'missing';
}
