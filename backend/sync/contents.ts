import type { Item } from './recordKinds';

/** Of the device alone, or of the server alone: never taken from a push. */
const ignoredFields = new Set([
  'is_dirty',
  'synced_at',
  'deleted',
  'deleted_at',
  'revision',
  'former',
  'is_sent_again',
  'user_id',
  'is_me',
  'is_owner',
  'has_account',
  'has_full_access',
  'is_withheld',
  'is_limited',
  'is_shared',
  'shared_permission',
  'owner_name',
  'share_revoked',
  'is_derived',
  'derived_athlete_ids',
  'photo_local_path',
  'photo_pending_upload',
  'removed_shots',
  'continued_in',
  'taken_in_by',
]);

/** Also of rows inside a record, which devices send as they keep them. */
const stamps = new Set(['created_at', 'updated_at', 'is_dirty', 'synced_at']);

export function contentsOf(item: Item): Record<string, unknown> {
  const contents: Record<string, unknown> = {};
  for (const field in item) if (!ignoredFields.has(field)) contents[field] = item[field];
  return contents;
}

type Fields = Record<string, unknown>;

/** The same but for stamps; null counts like a field that is missing. */
export function isSameContent(a: unknown, b: unknown): boolean {
  if (a === b || (a == null && b == null)) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false;
  if (Array.isArray(a) !== Array.isArray(b)) return false;
  return hasSameFields(a as Fields, b as Fields) && hasOnlyFieldsOf(a as Fields, b as Fields);
}

/** Squads send thousands of shots: no lists of their fields are made. */
function hasSameFields(a: Fields, b: Fields): boolean {
  for (const field in a) {
    if (!isSameContent(a[field], b[field]) && !stamps.has(field)) return false;
  }
  return true;
}

function hasOnlyFieldsOf(a: Fields, b: Fields): boolean {
  for (const field in b) {
    if (b[field] != null && !Object.hasOwn(a, field) && !stamps.has(field)) return false;
  }
  return true;
}
