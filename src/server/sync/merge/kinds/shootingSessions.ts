import { rowsBy } from '@/data/rows';
import type { Shot } from '@/features/shooting/model/shot';
import { setRefusedShotsAside } from '../../keepRefusedShots';
import { isTombstone, type WireRecord } from '../../wireForms';
import { isSameRow, mergeRows } from '../mergeRows';
import type { ServerMerge } from '../serverMerge';

const type = 'shooting_session';

/** Sessions come with all of their shots, which are stored apart. */
export async function mergeSessions(merging: ServerMerge): Promise<Set<string>> {
  const before = await merging.draft.rows('shootingSessions');
  const gone = await mergeReceived(merging);
  for (const id of await dropSessionsOfEvents(merging)) gone.add(id);
  for (const id of await merging.dropOrphans('shootingSessions')) gone.add(id);
  if (gone.size > 0) {
    await setRefusedShotsAside(
      merging.draft,
      before.filter(({ id }) => gone.has(id)),
    );
  }
  await merging.drop('shots', 'shooting_session_id', gone);
  return gone;
}

async function mergeReceived(merging: ServerMerge): Promise<Set<string>> {
  const received = merging.received('shooting_sessions', type);
  if (received.length === 0) return new Set();
  const { deletedSessions } = merging.guard;
  const isKept = (id: string) => deletedSessions.has(id) || merging.guard.isKept(type, id);
  const rows = merging.guard.ofKind(type);
  const merged = mergeRows(
    await merging.draft.rows('shootingSessions'),
    received.map(({ shots, ...session }) => session),
    { ...rows, isKept, keepsNewer: false },
  );
  await merging.set('shootingSessions', merged.rows);
  merging.hasLeftOut ||= merged.hasLeftOut;
  await replaceShots(
    merging,
    received.filter((row) => {
      const id = row.id as string;
      if (isTombstone(row) || row.is_brief || isKept(id)) return false;
      return !rows.keptFields?.(id)?.includes('shots');
    }),
  );
  return new Set([...merged.deletedIds, ...deletedSessions]);
}

/**
 * But for those that were edited here, and those whose event was deleted: they stay, without the event. The
 * server tells of each that is out of sight, perhaps in a later part of its answer.
 */
async function dropSessionsOfEvents(merging: ServerMerge): Promise<string[]> {
  const events = merging.gone.get('event')!;
  if (events.size === 0) return [];
  const deleted = new Set(merging.changes.events?.flatMap((row) => (row.deleted_at ? row.id : [])));
  const stored = await merging.draft.rows('shootingSessions');
  const spared = stored.map((session) => {
    const event = session.event_id ?? '';
    const isSpared = deleted.has(event) || merging.guard.isKept(type, session.id);
    return events.has(event) && isSpared ? { ...session, event_id: null } : session;
  });
  if (spared.some((session, place) => session !== stored[place])) {
    await merging.set('shootingSessions', spared);
  }
  return merging.drop('shootingSessions', 'event_id', events);
}

async function replaceShots(merging: ServerMerge, sessions: readonly WireRecord[]): Promise<void> {
  const stored = await merging.draft.rows('shots');
  // Mostly they are the device's own: no need to look at all others.
  if (sessions.every((session) => hasSameShots(stored, session))) return;
  const pulled = new Set(sessions.map(({ id }) => id));
  // Whoever sends a session chooses the ids of its shots, and what they name: neither says anything of other sessions.
  const keyOf = (sessionId: unknown, shotId: unknown) => `${sessionId} ${shotId}`;
  const shots = new Map<string, WireRecord>();
  for (const { id: shooting_session_id, shots: received } of sessions) {
    for (const shot of Array.isArray(received) ? received : []) {
      if (!shot || isTombstone(shot)) continue;
      const own = { ...shot, shooting_session_id, is_dirty: false };
      shots.set(keyOf(shooting_session_id, shot.id), own);
    }
  }
  let isChanged = false;
  const kept = stored.flatMap((shot) => {
    const key = keyOf(shot.shooting_session_id, shot.id);
    const fresh = shots.get(key);
    shots.delete(key);
    if (!fresh && !pulled.has(shot.shooting_session_id)) return shot;
    if (fresh && isSameRow(shot, fresh)) return shot;
    isChanged = true;
    return fresh ? (fresh as unknown as typeof shot) : [];
  });
  if (!isChanged && shots.size === 0) return;
  await merging.set('shots', [...kept, ...(shots.values() as Iterable<unknown> as typeof stored)]);
}

function hasSameShots(stored: readonly Shot[], { id, shots }: WireRecord): boolean {
  const own = rowsBy(stored, 'shooting_session_id', id as string);
  const received = Array.isArray(shots) ? shots.filter((shot) => shot && !isTombstone(shot)) : [];
  return (
    own.length === received.length &&
    received.every((shot) => {
      const old = own.find((each) => each.id === shot.id);
      return old && isSameRow(old, { ...shot, is_dirty: false });
    })
  );
}
