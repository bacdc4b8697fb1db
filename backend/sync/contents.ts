import type { Item } from './recordKinds';

/** Of the device alone, or of the server alone: never taken from a push. */
const ignoredFields = new Set([
  'is_dirty',
  'synced_at',
  'deleted',
  'deleted_at',
  'revision',
  'former',
  'user_id',
  'is_me',
  'is_owner',
  'has_account',
  'has_full_access',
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
]);

const stamps = new Set(['created_at', 'updated_at']);

export function contentsOf(item: Item): Record<string, unknown> {
  return Object.fromEntries(Object.entries(item).filter(([field]) => !ignoredFields.has(field)));
}

/** The same but for stamps; null counts like a field that is missing. */
export function isSameContent(a: unknown, b: unknown): boolean {
  if (a === b || (a == null && b == null)) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false;
  if (Array.isArray(a) !== Array.isArray(b)) return false;
  const fields = new Set([...Object.keys(a), ...Object.keys(b)]);
  for (const field of fields) {
    if (stamps.has(field)) continue;
    const [left, right] = [a, b].map((value) => (value as Record<string, unknown>)[field]);
    if (!isSameContent(left, right)) return false;
  }
  return true;
}
