import { rowsBy } from '@/data/rows';
import type { Event } from '@/features/events/model/event';
import { isDeletedSession } from '@/features/shooting/model/liveSessions';
import { inOrderShot } from '@/features/shooting/model/sessionOrder';
import { stanceOfSession } from '@/features/shooting/model/sessionStance';
import type {
  ShootingSession,
  ShootingSessionType,
} from '@/features/shooting/model/shootingSession';
import type { Shot, Stance } from '@/features/shooting/model/shot';
import { formatDateShort } from '@/shared/dateFormat';
import { logger } from '@/shared/logger';

export interface SessionFilter {
  /** Null lists all. */
  type: ShootingSessionType | null;
  stance: Stance | null;
}

/** "City Race · Oslo · 12 Jan"; a session may know its event where this user doesn't see it. */
export function eventLine(session: ShootingSession, event?: Event): string | undefined {
  const title = event?.name || session.event_name;
  if (!session.event_id || !title) return undefined;
  const date = event?.event_date || session.event_date;
  return [title, event?.location || session.event_location, date && formatDateShort(date)]
    .filter(Boolean)
    .join(' · ');
}

/** An athlete's sessions, newest first. */
export function listedSessions(
  records: { shootingSessions: readonly ShootingSession[]; shots: readonly Shot[] },
  athleteId: string,
  { type, stance }: SessionFilter,
): ShootingSession[] {
  const { shootingSessions, shots } = records;
  const wanted = rowsBy(shootingSessions, 'athlete_id', athleteId).filter(
    (session) =>
      !isDeletedSession(session) &&
      (type === null || session.type === type) &&
      (stance === null ||
        stanceOfSession(session, rowsBy(shots, 'shooting_session_id', session.id)) === stance),
  );
  return withoutRepeatedIds(wanted, athleteId).sort((one, other) => inOrderShot(other, one));
}

/** Of two copies the one stays that the server took later. */
function withoutRepeatedIds(
  sessions: readonly ShootingSession[],
  athleteId: string,
): ShootingSession[] {
  const kept = new Map<string, ShootingSession>();
  for (const session of sessions) {
    const other = kept.get(session.id);
    const isLater = session.synced_at && session.synced_at > (other?.synced_at ?? '');
    if (!other || isLater) kept.set(session.id, session);
  }
  const dropped = sessions.length - kept.size;
  if (dropped > 0) {
    logger.warn('[AthleteSessions] Found', dropped, 'duplicate session(s) for athlete:', athleteId);
  }
  return [...kept.values()];
}
