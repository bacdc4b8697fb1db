import { rowsBy } from '@/data/rows';
import { listedSessions } from '@/features/athletes/listedSessions';
import { liveShots } from '@/features/shooting/liveShots';
import {
  boardTargetNumbers,
  type ShotTotals,
  sessionTotals,
} from '@/features/shooting/model/dryFireBoard';
import { stanceOfSession } from '@/features/shooting/model/sessionStance';
import type {
  ShootingSession,
  ShootingSessionType,
} from '@/features/shooting/model/shootingSession';
import type { Shot, Stance } from '@/features/shooting/model/shot';

/** A shooting with what its shots say. */
export interface ShotSession {
  session: ShootingSession;
  /** Its own, else that of its first shot. */
  stance: Stance;
  /** All that lie on its targets, also where a board tells the result. */
  shots: readonly Shot[];
  totals: ShotTotals;
}

interface Records {
  shootingSessions: readonly ShootingSession[];
  shots: readonly Shot[];
}

/** What an athlete shot at an event, newest first. */
export function athleteShooting(
  records: Records,
  { eventId, athleteId }: { eventId: string; athleteId: string },
): ShotSession[] {
  return listedSessions(records, athleteId, { type: null, stance: null })
    .filter((session) => session.event_id === eventId)
    .map((session) => {
      const stance = stanceOfSession(
        session,
        rowsBy(records.shots, 'shooting_session_id', session.id),
      );
      const shots = liveShots(records.shots, session.id);
      return { session, stance, shots, totals: sessionTotals({ ...session, stance }, shots) };
    });
}

export function sumOf(sessions: readonly ShotSession[]): Pick<ShotTotals, 'hits' | 'shots'> {
  const sum = { hits: 0, shots: 0 };
  for (const { totals } of sessions) {
    sum.hits += totals.hits;
    sum.shots += totals.shots;
  }
  return sum;
}

/** One that the user began today and left without a shot: it is continued in place of a second one. */
export function emptySession(
  sessions: readonly ShotSession[],
  { userId, today, type }: { userId?: string; today: string; type: ShootingSessionType },
): ShootingSession | undefined {
  return sessions.find(
    ({ session, shots }) =>
      shots.length === 0 &&
      boardTargetNumbers(session.dry_fire_results).size === 0 &&
      session.type === type &&
      session.session_date === today &&
      String(session.user_id) === String(userId),
  )?.session;
}
