import type { Shot } from '@/features/shooting/model/shot';
import { recordKinds } from '@/shared/recordKinds';
import type { SyncedRecord } from '@/shared/records';
import { recordCollections } from './collections';
import { STORAGE_KEYS } from './keys';
import type { PendingChange } from './pendingChange';
import type { CycleSettingsByAthlete } from './pendingChanges';
import { pushedShots } from './sessionShots';
import type { StorageCore } from './storageCore';

type StoredRow = Partial<SyncedRecord> & { id: string; is_derived?: boolean };

/** Those wanted among the records here as changes of the whole record, shootings with their shots. */
export async function recordsAsChanges(
  core: StorageCore,
  isWanted: (row: Partial<SyncedRecord>) => boolean,
  queued: ReadonlySet<string>,
  timestamp: string,
): Promise<PendingChange[]> {
  const lost: PendingChange[] = [];
  const add = (type: string, id: string, data: object) =>
    lost.push({ type, action: 'update', id, data: { ...data }, timestamp });
  for (const name of recordCollections) {
    // They follow, with their shots.
    if (name === 'shootingSessions') continue;
    const rows: readonly StoredRow[] = await core.rows(name);
    for (const row of rows)
      if (isWanted(row) && !row.is_derived) add(recordKinds[name].type, row.id, row);
  }
  const settings = await core.value<CycleSettingsByAthlete>(STORAGE_KEYS.CYCLE_SETTINGS, {});
  for (const record of Object.values(settings)) {
    const id = record.athlete_id;
    if (isWanted(record)) add('cycle_settings', id, { ...record, id });
  }
  const sessions = (await core.rows('shootingSessions')).filter(
    (session) => isWanted(session) && !queued.has(`shooting_session:${session.id}`),
  );
  if (sessions.length === 0) return lost;
  const shotsOf = pushedShots(
    await core.rows('shots'),
    await core.value<Shot[]>(STORAGE_KEYS.DELETED_SHOTS, []),
  );
  for (const session of sessions) {
    add('shooting_session', session.id, { ...session, shots: shotsOf(session.id) });
  }
  return lost;
}
