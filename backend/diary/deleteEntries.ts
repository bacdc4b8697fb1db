import type { Turn } from '../sync/changeAsUser';
import { ChangeSet } from '../sync/changeSet';
import { loadAccess } from '../sync/loadAccess';
import { kindOfType } from '../sync/recordKinds';
import type { StoredRecord } from '../sync/records';
import { refusalFor } from '../sync/rights';

interface DeletedEntries {
  deleted: string[];
  /** Those that are gone already, if there ever were any. */
  missing: string[];
  /** Those that the user doesn't see, or not any more: they stay. */
  hidden: string[];
  /** Those that the user sees and may not delete: they stay. */
  forbidden: string[];
}

/** With all that hangs on them, as when a device deletes them. */
export async function deleteEntries(
  { transaction, clock, session }: Turn,
  ids: readonly string[],
): Promise<DeletedEntries> {
  const access = await loadAccess(transaction, session.userId);
  const records = new ChangeSet(transaction, clock, session.deviceId);
  await records.load(ids);
  const kind = kindOfType.get('diary_entry')!;
  const outcome: DeletedEntries = { deleted: [], missing: [], hidden: [], forbidden: [] };
  const buried: StoredRecord[] = [];
  for (const id of new Set(ids)) {
    const entry = records.find('diary_entry', id);
    if (!entry || entry.deleted_at) outcome.missing.push(id);
    else if (!access.sees(entry)) outcome.hidden.push(id);
    else if (refusalFor(kind, access, entry, entry, true)) outcome.forbidden.push(id);
    else {
      outcome.deleted.push(id);
      buried.push(entry);
    }
  }
  await records.bury(...buried);
  await records.save();
  return outcome;
}
