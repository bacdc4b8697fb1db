import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot, Stance } from '@/features/shooting/model/shot';
import { makeShootingSession, makeShot } from './factories';

interface TimedSession {
  /** Of each target in turn; null for a shot without one. */
  targets: (number | null)[][];
  stance?: Stance;
  date?: string;
  /** Shot numbers that miss. */
  misses?: readonly number[];
}

/** Sessions with the splits of their shots. */
export function makeTimedShooting(timed: readonly TimedSession[]) {
  const sessions: ShootingSession[] = [];
  const shots: Shot[] = [];
  for (const [index, { targets, stance = 'prone', date, misses = [] }] of timed.entries()) {
    const session = makeShootingSession({ id: `session ${index}`, stance });
    sessions.push(date ? { ...session, session_date: date } : session);
    for (const [target, splits] of targets.entries()) {
      for (const [place, split_ms] of splits.entries()) {
        shots.push(
          makeShot({
            id: `${index} ${target} ${place}`,
            shooting_session_id: session.id,
            target_number: target + 1,
            shot_number: place + 1,
            position_x: misses.includes(place + 1) ? 0 : 50,
            stance: null,
            split_ms,
          }),
        );
      }
    }
  }
  return { sessions, shots };
}
