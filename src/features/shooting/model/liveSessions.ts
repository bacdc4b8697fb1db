import type { ShootingSession } from './shootingSession';
import type { Shot } from './shot';

/** The server may send a session that is gone before the device drops it. */
export function isDeletedSession({ deleted_at }: Pick<ShootingSession, 'deleted_at'>): boolean {
  return Boolean(deleted_at);
}

export function filterLiveSessions<Session extends Pick<ShootingSession, 'deleted_at'>>(
  sessions: readonly Session[],
): Session[] {
  return sessions.filter((session) => !isDeletedSession(session));
}

/** Shots whose session is not in the list go as well. */
export function filterShotsOfLiveSessions(
  shots: readonly Shot[],
  sessions: readonly ShootingSession[],
): Shot[] {
  const live = new Set(filterLiveSessions(sessions).map(({ id }) => id));
  return shots.filter((shot) => !shot.deleted_at && live.has(shot.shooting_session_id));
}
