import { isSameContent } from './contents';
import type { Item } from './recordKinds';

type Fields = Record<string, unknown>;

const isEmpty = (value: unknown) => value == null || value === '' || value === false;

/** Two devices have made the same thing: the first one keeps what it says, and learns the rest. */
export function fillEmptyFields(first: Fields, second: Fields): Fields {
  const filled = { ...first };
  for (const [field, value] of Object.entries(second)) {
    if (isEmpty(first[field]) && !isEmpty(value)) filled[field] = value;
  }
  return filled;
}

/**
 * The record with only those fields of the item laid over it that the device has changed; `former` tells
 * them, with all values that the device had there since the server took the record. Contested is a field
 * that holds neither one of these nor the new value.
 */
export function joinFields(stored: Fields, item: Item, former: Record<string, unknown[]>) {
  const joined: Item = { ...stored, id: item.id, revision: item.revision };
  joined.updated_at = item.updated_at;
  let isContested = false;
  for (const [field, values] of Object.entries(former)) {
    const [present, next] = [stored[field], item[field]];
    if (field === 'athlete_ids') {
      joined[field] = joinIds(idsOf(present), idsOf(next), values.map(idsOf));
      continue;
    }
    joined[field] = next;
    isContested ||= ![next, ...values].some((value) => isSameContent(value, present));
    // The device may have got the record without what was hidden from its user.
    if (!isEmpty(present) && values.every(isEmpty)) joined.revision = 0;
  }
  return { joined, isContested };
}

const idsOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

function joinIds(present: unknown[], next: unknown[], former: unknown[][]): unknown[] {
  const added = next.filter((id) => former.some((ids) => !ids.includes(id)));
  const removed = new Set(former.flat().filter((id) => !next.includes(id)));
  return [...new Set([...present.filter((id) => !removed.has(id)), ...added])];
}
