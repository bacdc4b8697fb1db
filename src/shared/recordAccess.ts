import type { SyncedRecord } from './records';

export interface RecordAccess {
  isOwner: boolean;
  canEdit: boolean;
}

type Owned = Pick<SyncedRecord, 'is_shared' | 'shared_permission'> & { user_id?: MaybeId };
type MaybeId = string | null | undefined;

/** What a user may do with a record that is shared by itself; what they may not edit, they may only look at. */
export function recordAccess(record: Owned | undefined, userId: MaybeId): RecordAccess {
  if (!record) return { isOwner: false, canEdit: false };
  const isOwner =
    record.user_id == null ? record.is_shared !== true : String(record.user_id) === String(userId);
  return { isOwner, canEdit: isOwner || record.shared_permission === 'edit' };
}
