import { rowsBy } from '@/data/rows';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { setRefusedShotsAside } from '../../keepRefusedShots';
import { isTombstone, type WireRecord } from '../../wireForms';
import { isSameRow, mergeRows } from '../mergeRows';
import type { ServerMerge } from '../serverMerge';

const type = 'shooting_session';

/** Sessions come with all of their shots, which are stored apart. */
export async function mergeSessions(merging: ServerMerge): Promise<Set<string>> {
  const before = await merging.draft.rows('shootingSessions');
  const gone = await mergeReceived(merging, before);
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

async function mergeReceived(
  merging: ServerMerge,
  before: readonly ShootingSession[],
): Promise<Set<string>> {
  const received = merging.received('shooting_sessions', type);
  if (received.length === 0) return new Set();
  const { deletedSessions } = merging.guard;
  const isKept = (id: string) => deletedSessions.has(id) || merging.guard.isKept(type, id);
  const rows = merging.guard.ofKind(type);
  const merged = mergeRows(
    before,
    received.map(({ shots, ...session }) => session),
    { ...rows, isKept, keepsNewer: false },
  );
  const deleted = await merging.take('shootingSessions', merged);
  await replaceShots(
    merging,
    before,
    received.filter((row) => {
      const id = row.id as string;
      if (isTombstone(row) || row.is_brief || isKept(id)) return false;
      return !rows.keptFields?.(id)?.includes('shots');
    }),
  );
  return new Set([...deleted, ...deletedSessions]);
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

async function replaceShots(
  merging: ServerMerge,
  before: readonly ShootingSession[],
  sessions: readonly WireRecord[],
): Promise<void> {
  const stored = await merging.draft.rows('shots');
  // Mostly they are the device's own: no need to look at all others.
  if (sessions.every((session) => hasSameShots(stored, session))) return;
  const pulled = new Set(sessions.map(({ id }) => id));
  // A deleted session's shots may go on in another one of the athlete. Somebody else's have nothing to do with them,
  // whatever ids their sender chose.
  const athletes = new Map<unknown, unknown>(before.map(({ id, athlete_id }) => [id, athlete_id]));
  for (const { id, athlete_id } of sessions) athletes.set(id, athlete_id);
  const shotsOf = new Map([...athletes.values()].map((id) => [id, new Map<string, WireRecord>()]));
  for (const { id, shots: received } of sessions) {
    const own = shotsOf.get(athletes.get(id))!;
    for (const shot of Array.isArray(received) ? received : []) {
      if (shot && !isTombstone(shot)) own.set(shot.id, { ...shot, is_dirty: false });
    }
  }
  let isChanged = false;
  const kept = stored.flatMap((shot) => {
    const own = shotsOf.get(athletes.get(shot.shooting_session_id));
    const fresh = own?.get(shot.id);
    own?.delete(shot.id);
    if (!fresh && !pulled.has(shot.shooting_session_id)) return shot;
    if (fresh && isSameRow(shot, fresh)) return shot;
    isChanged = true;
    return fresh ? (fresh as unknown as typeof shot) : [];
  });
  const added = [...shotsOf.values()].flatMap((own) => [...own.values()]);
  if (!isChanged && added.length === 0) return;
  await merging.set('shots', [...kept, ...(added as unknown as typeof stored)]);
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
