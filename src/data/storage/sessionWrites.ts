import type {
  RefusedShooting,
  ShootingSession,
  ShootingSessionType,
} from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { logger } from '@/shared/logger';
import { rowsBy } from '../rows';
import { deduplicateById } from './deduplicateById';
import type { Draft } from './draft';
import { formerRows } from './formerRows';
import { STORAGE_KEYS } from './keys';
import { formerValues, putRecord, queueDelete, queueRecord, takeOutRows } from './recordChanges';
import { pushedShots } from './sessionShots';
import type { StorageCore } from './storageCore';

export type NewSession = Omit<ShootingSession, 'is_dirty' | 'synced_at'> & Partial<ShootingSession>;

/** A session as the user saw it when editing. */
export interface ShownSession {
  session: ShootingSession;
  shots: readonly Shot[];
}

/** Shooting sessions with their shots. The sync waits for most of these writes. */
export function sessionWrites(core: StorageCore) {
  async function deleteShootingSessions(ids: readonly string[]): Promise<void> {
    const gone = new Set(ids);
    if (gone.size === 0) return;
    const failure = `Failed to delete shooting session ${[...gone].join(', ')}`;
    await core.orRolledBack(failure, () =>
      core.countedChange((draft) => removeSessions(draft, gone)),
    );
  }

  return {
    /**
     * Saves the session and all of its shots; shots flagged `deleted` are removed here and there. What
     * was changed since it was `shown` counts for the server, and nothing else.
     */
    addShootingSession(
      session: NewSession,
      shots: readonly Shot[],
      shown?: ShownSession,
    ): Promise<void> {
      return core.countedChange((draft) => writeSession(draft, session, shots, shown));
    },

    /** Gives the ids of the sessions that had another type. */
    async updateShootingSessionsType(
      ids: readonly string[],
      type: ShootingSessionType,
    ): Promise<string[]> {
      const wanted = new Set(ids);
      if (wanted.size === 0) return [];
      return core.countedChange(async (draft) => {
        const changed: ShootingSession[] = [];
        const formerTypes = new Map<string, ShootingSessionType>();
        const sessions = (await draft.rows('shootingSessions')).map((session) => {
          if (!wanted.has(session.id) || session.type === type || session.deleted_at)
            return session;
          const updated_at = new Date().toISOString();
          const row = { ...session, type, is_dirty: true, synced_at: null, updated_at };
          changed.push(row);
          formerTypes.set(row.id, session.type);
          return row;
        });
        if (changed.length === 0) return [];
        draft.setRows('shootingSessions', sessions);
        const shotsOf = pushedShots(await draft.rows('shots'), await tombstonesIn(draft));
        for (const session of changed) {
          const data = { ...session, shots: shotsOf(session.id) };
          const former = { type: [formerTypes.get(session.id)], shots: [] };
          queueRecord(draft, 'shooting_session', 'update', data, former);
        }
        logger.info('[StorageService] Changed shooting session type:', {
          type,
          requested: wanted.size,
          changed: changed.length,
        });
        return changed.map((session) => session.id);
      });
    },

    /** Shots that the server will never take stay readable here, in a session that is never sent. */
    keepRefusedShots(session: ShootingSession, shots: readonly Shot[]): Promise<void> {
      return core.change(async (draft) => {
        await putRecord(draft, 'shootingSessions', { ...session, is_dirty: false });
        const own = shots.map((shot) => ({ ...shot, shooting_session_id: session.id }));
        await replaceShots(draft, session.id, own);
      });
    },

    /** The user is told until the notice is closed, once for each athlete and day. */
    noteRefusedShooting(shooting: RefusedShooting): Promise<void> {
      const { athleteId, date } = shooting;
      return core.change(async (draft) => {
        const key = STORAGE_KEYS.REFUSED_SHOOTINGS;
        const known = await draft.get<readonly RefusedShooting[]>(key, []);
        const others = known.filter((one) => one.athleteId !== athleteId || one.date !== date);
        draft.set(key, [...others, { athleteId, date }]);
      });
    },

    forgetRefusedShootings: (): Promise<void> => core.setValue(STORAGE_KEYS.REFUSED_SHOOTINGS, []),

    /** For the server's answers: no stamps, nothing queued. */
    updateShootingSession(id: string, patch: Partial<ShootingSession>): Promise<void> {
      return core.change(async (draft) => {
        const sessions = await draft.rows('shootingSessions');
        const session = sessions.find((row) => row.id === id);
        if (session) await putRecord(draft, 'shootingSessions', { ...session, ...patch });
      });
    },

    /** The server's shots of a session, in place of ours. */
    replaceShotsForSession(
      sessionId: string,
      shots: readonly (Shot | null | undefined)[],
    ): Promise<void> {
      return core.change(async (draft) => {
        const live = shots
          .filter((shot) => shot != null && !shot.deleted_at && !shot.deleted)
          .map((shot) => ({ ...shot!, shooting_session_id: sessionId, is_dirty: false }));
        await replaceShots(draft, sessionId, live);
        await dropTombstones(draft, new Set([sessionId]));
      });
    },

    recordDeletedShots(shots: readonly Shot[]): Promise<void> {
      return core.change(async (draft) => void (await recordTombstones(draft, shots)));
    },

    deleteShootingSession(id: string): Promise<void> {
      return deleteShootingSessions([id]);
    },

    deleteShootingSessions,
  };
}

/** With their shots and links. */
export async function removeSessions(draft: Draft, gone: ReadonlySet<string>): Promise<void> {
  const isOfGone = (row: { shooting_session_id: string }) => gone.has(row.shooting_session_id);
  const sessions = await takeOutRows(draft, 'shootingSessions', (row) => gone.has(row.id));
  const shots = await takeOutRows(draft, 'shots', isOfGone);
  const links = await dropLinks(draft, gone);
  await dropTombstones(draft, gone);
  const stored = new Map(sessions.map((session) => [session.id, session]));
  for (const id of gone) queueDelete(draft, 'shooting_session', stored.get(id) ?? { id });
  logger.info('[StorageService] Deleted shooting sessions with cascade:', {
    sessionIds: [...gone],
    orphanedShots: shots.length,
    orphanedLinks: links.length,
  });
}

export async function writeSession(
  draft: Draft,
  session: NewSession,
  shots: readonly Shot[],
  shown?: ShownSession,
): Promise<void> {
  const before = rowsBy(await draft.rows('shootingSessions'), 'id', session.id)[0];
  if (before && before.athlete_id !== session.athlete_id) {
    // The diary is the former athlete's.
    await dropLinks(draft, new Set([session.id]));
  }
  const { row, isReplaced } = await putRecord(draft, 'shootingSessions', {
    ...session,
    is_dirty: true,
    synced_at: session.synced_at ?? null,
    updated_at: new Date().toISOString(),
  });
  const live = await replaceShots(
    draft,
    session.id,
    shots.filter((shot) => !shot.deleted),
  );
  const removed = shots.filter((shot) => shot.deleted);
  const tombstones = await recordTombstones(draft, removed);
  const data = { ...row, shots: pushedShots(live, tombstones)(session.id) };
  const former = shown && {
    ...formerValues('shootingSessions', row, shown.session),
    shots: formerRows(shown.shots, live),
  };
  queueRecord(draft, 'shooting_session', isReplaced ? 'update' : 'create', data, former);
}

/** Takes the sessions out of the diary entries that name them. */
async function dropLinks(draft: Draft, sessionIds: ReadonlySet<string>) {
  const links = await takeOutRows(draft, 'diaryEntryShootingSessions', (link) =>
    sessionIds.has(link.shooting_session_id),
  );
  for (const link of links) queueDelete(draft, 'diary_entry_shooting_session', link);
  return links;
}

/** Gives the shots as they were stored, each once. */
async function replaceShots(
  draft: Draft,
  sessionId: string,
  shots: readonly Shot[],
): Promise<readonly Shot[]> {
  const live = deduplicateById(shots);
  const stored = await draft.rows('shots');
  const replaced = new Set(rowsBy(stored, 'shooting_session_id', sessionId));
  for (const { id } of live) for (const shot of rowsBy(stored, 'id', id)) replaced.add(shot);
  await draft.editRows('shots', { removed: [...replaced], added: live });
  return live;
}

function tombstonesIn(draft: Draft): Promise<readonly Shot[]> {
  return draft.get<readonly Shot[]>(STORAGE_KEYS.DELETED_SHOTS, []);
}

/** Adds the shots to those that the server has to hear of, one entry an id, and gives them all. */
async function recordTombstones(draft: Draft, shots: readonly Shot[]): Promise<readonly Shot[]> {
  const stored = await tombstonesIn(draft);
  const known = shots.filter((shot) => shot.id && shot.shooting_session_id);
  if (known.length === 0) return stored;
  const byId = new Map(stored.map((shot) => [shot.id, shot]));
  for (const shot of known) byId.set(shot.id, { ...shot, deleted: true });
  const tombstones = [...byId.values()];
  draft.set(STORAGE_KEYS.DELETED_SHOTS, tombstones);
  return tombstones;
}

async function dropTombstones(draft: Draft, sessionIds: ReadonlySet<string>): Promise<void> {
  const stored = await tombstonesIn(draft);
  const left = stored.filter((shot) => !sessionIds.has(shot.shooting_session_id));
  if (left.length < stored.length) draft.set(STORAGE_KEYS.DELETED_SHOTS, left);
}
