/*
 * Keeps shooting sessions, their shots and the session now open in the store. Plain edits come
 * from `listActions`, while edits that touch several rows or lists are written out here as one
 * `set`. Shots and diary links point to their session by `shooting_session_id`, so a deletion has
 * to take them along.
 */
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { appendRows, dropRows, patchRows, rowsBy, withoutRows } from '../rows';
import { listActions, type SliceCreator } from './slice';

/**
 * The cast keeps the type wide enough for a session, as `null` alone would not.
 */
export const signedOutShooting = {
  currentSession: null as ShootingSession | null,
};

export interface ShootingSlice {
  currentSession: ShootingSession | null;
  setShootingSessions: (sessions: ShootingSession[]) => void;
  addShootingSession: (session: ShootingSession) => void;
  updateShootingSession: (id: string, patch: Partial<ShootingSession>) => void;
  updateShootingSessions: (ids: readonly string[], patch: Partial<ShootingSession>) => void;
  /** With their shots and their links to diary entries. */
  deleteShootingSession: (id: string) => void;
  deleteShootingSessions: (ids: readonly string[]) => void;
  setCurrentSession: (session: ShootingSession | null) => void;
  setShots: (shots: Shot[]) => void;
  addShot: (shot: Shot) => void;
  updateShot: (id: string, patch: Partial<Shot>) => void;
  deleteShot: (id: string) => void;
  deleteShotsForTarget: (sessionId: string, targetNumber: number) => void;
  /** All of the session's shots, in place of the old ones. */
  updateShotsForSession: (sessionId: string, shots: readonly Shot[]) => void;
}

export const createShootingSlice: SliceCreator<ShootingSlice> = (set) => {
  const sessions = listActions(set, 'shootingSessions');
  const shots = listActions(set, 'shots');
  // All three lists change in one `set`, so no subscriber sees a shot or a link whose session is
  // already gone. An empty `ids` leaves the store untouched.
  const deleteShootingSessions = (ids: readonly string[]) => {
    if (ids.length === 0) return;
    const gone = new Set(ids);
    const isOfGone = (row: { shooting_session_id: string }) => gone.has(row.shooting_session_id);
    set((state) => ({
      shootingSessions: dropRows(state.shootingSessions, (session) => gone.has(session.id)),
      shots: dropRows(state.shots, isOfGone),
      diaryEntryShootingSessions: dropRows(state.diaryEntryShootingSessions, isOfGone),
    }));
  };
  return {
    ...signedOutShooting,
    setShootingSessions: sessions.set,
    addShootingSession: sessions.add,
    updateShootingSession: sessions.update,
    updateShootingSessions: (ids, patch) => {
      if (ids.length === 0) return;
      const wanted = new Set(ids);
      set((state) => ({
        shootingSessions: patchRows(
          state.shootingSessions,
          (session) => wanted.has(session.id),
          patch,
        ),
      }));
    },
    deleteShootingSession: (id) => deleteShootingSessions([id]),
    deleteShootingSessions,
    setCurrentSession: (currentSession) => set({ currentSession }),
    setShots: shots.set,
    addShot: shots.add,
    updateShot: shots.update,
    deleteShot: shots.remove,
    // Target numbers count only within a session, so both fields have to match.
    deleteShotsForTarget: (sessionId, targetNumber) =>
      set((state) => ({
        shots: dropRows(
          state.shots,
          (shot) => shot.shooting_session_id === sessionId && shot.target_number === targetNumber,
        ),
      })),
    updateShotsForSession: (sessionId, added) =>
      set(({ shots }) => {
        // Rows are compared by identity and order: for present shots a, b, the list b, a or a copy
        // of a counts as new. The old rows are then taken out and the given ones appended after
        // the other sessions' shots. An empty list removes the session's shots.
        const present = rowsBy(shots, 'shooting_session_id', sessionId);
        const areThere =
          present.length === added.length && added.every((shot, place) => shot === present[place]);
        // An empty object changes no field, so `shots` stays the same array when the same rows
        // come again.
        return areThere ? {} : { shots: appendRows(withoutRows(shots, new Set(present)), added) };
      }),
  };
};
