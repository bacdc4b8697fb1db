import { boardTotals, scorableShots } from '@/features/shooting/model/dryFireBoard';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import {
  calculateDistanceFromCenter,
  effectiveStance,
  STANDING_HIT_RADIUS,
} from '@/features/shooting/model/targetGeometry';

/** A little wider than what counts at the range. */
const PRONE_LIMIT = 0.391 * STANDING_HIT_RADIUS;

/** What the diary tells of a session that can be attached. A used board stands for its target's shots. */
export function countAttachableShots(session: ShootingSession, shots: readonly Shot[]) {
  const board = boardTotals(session.dry_fire_results, shots);
  const plotted = scorableShots(shots, session.dry_fire_results);
  const hits = plotted.filter((shot) => {
    const isProne = effectiveStance(shot.stance || null, session.stance || null) === 'prone';
    const distance = calculateDistanceFromCenter(shot.position_x, shot.position_y);
    return distance <= (isProne ? PRONE_LIMIT : STANDING_HIT_RADIUS);
  }).length;
  return { total: board.shots + plotted.length, hits: board.hits + hits };
}
