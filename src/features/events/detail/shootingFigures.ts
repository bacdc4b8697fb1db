import { rowsBy } from '@/data/rows';
import { liveShots } from '@/features/shooting/liveShots';
import { type ShotTotals, sessionTotals } from '@/features/shooting/model/dryFireBoard';
import { filterLiveSessions } from '@/features/shooting/model/liveSessions';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';

export interface EventFigures extends Omit<ShotTotals, 'misses'> {
  sessions: number;
  /** By the athlete's id. */
  sessionsOf: ReadonlyMap<string, number>;
}

/** All that was shot at an event. */
export function eventFigures(
  shootingSessions: readonly ShootingSession[],
  shots: readonly Shot[],
  eventId: string,
): EventFigures {
  const sessions = filterLiveSessions(rowsBy(shootingSessions, 'event_id', eventId));
  const sessionsOf = new Map<string, number>();
  const totals = { hits: 0, shots: 0 };
  for (const session of sessions) {
    const { athlete_id } = session;
    sessionsOf.set(athlete_id, (sessionsOf.get(athlete_id) ?? 0) + 1);
    const { hits, shots: count } = sessionTotals(session, liveShots(shots, session.id));
    totals.hits += hits;
    totals.shots += count;
  }
  return { ...totals, sessions: sessions.length, sessionsOf };
}
