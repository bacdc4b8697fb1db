import { rowsBy } from '@/data/rows';
import { collectionOfType, type RecordCollection } from '@/data/storage/collections';
import { patchRecord } from '@/data/storage/recordChanges';
import { writeSession } from '@/data/storage/sessionWrites';
import { storage } from '@/data/storage/storage';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import { bothTexts, freeTexts } from '@/shared/bothTexts';
import { kindOfType } from '@/shared/recordKinds';
import type { SyncConflict } from '@/shared/syncConflict';
import { completionForServer } from './wireForms';

/** A finish time has room for one value alone, of some records there can be only one, and a deleted one is no version. */
export function canKeepBoth({ type, fields, local }: SyncConflict): boolean {
  if (local?.deleted) return false;
  if (fields) return fields.every((field) => freeTexts.has(field));
  const kind = kindOfType.get(type);
  return kind !== undefined && !kind.isOneOnly;
}

/** Writes both texts into the record here, and gives the conflict as if the user had written them. */
export function withBothTexts(conflict: SyncConflict): Promise<SyncConflict> {
  const { type, id, fields = [], local = {}, server = {} } = conflict;
  const name = collectionOfType.get(type);
  return storage.change(async (draft) => {
    const rows = name ? await draft.rows(name) : [];
    const [row] = rowsBy<(typeof rows)[number], 'id'>(rows, 'id', id);
    if (!name || !row) return conflict;
    // The user may have gone on writing since.
    const present = row as object as Record<string, unknown>;
    const written = Object.fromEntries(
      fields
        .filter((field) => freeTexts.has(field))
        .map((field) => [
          field,
          bothTexts(String(server[field] ?? ''), String(present[field] ?? '')),
        ]),
    );
    if (name === 'shootingSessions') {
      const session = row as ShootingSession;
      const shots = rowsBy(await draft.rows('shots'), 'shooting_session_id', id);
      await writeSession(draft, { ...session, ...written }, shots, { session, shots });
    } else await patchRecord(draft, name as RecordCollection, id, written);
    const both = { ...local, ...written };
    return { ...conflict, local: name === 'planCompletions' ? completionForServer(both) : both };
  });
}
