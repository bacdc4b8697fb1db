import { groupBy } from '@/shared/groupBy';
import { boardTotals, type ShotTotals, scorableShots } from './dryFireBoard';
import type { ShootingSession } from './shootingSession';
import type { Shot, Stance } from './shot';
import { countHits, effectiveStance } from './targetGeometry';

export const STANCE_FILTERS = ['both', 'prone', 'standing'] as const;
export type StanceFilter = (typeof STANCE_FILTERS)[number];
export const DEFAULT_STANCE_FILTER: StanceFilter = 'both';

/** Its own, else that of the first of its shots. */
export function stanceOfSession(
  session: Pick<ShootingSession, 'stance'>,
  itsShots: readonly Shot[],
): Stance {
  return session.stance || itsShots[0]?.stance || 'prone';
}

/** All shots of a target are of one stance: that of its lowest-numbered one. */
export function targetStance(shots: readonly Shot[], fallback?: Stance | null): Stance {
  let first: Shot | undefined;
  for (const shot of shots) {
    if (!first || (shot.shot_number ?? 0) < (first.shot_number ?? 0)) first = shot;
  }
  return effectiveStance(first?.stance, fallback);
}

/** The shots of one session on targets of this stance. */
export function shotsInStance(
  shots: readonly Shot[],
  filter: StanceFilter,
  fallback?: Stance | null,
): readonly Shot[] {
  if (filter === 'both') return shots;
  const targetOf = (shot: Shot) => shot.target_number ?? 0;
  const wanted = new Set<number>();
  for (const [target, own] of groupBy(shots, targetOf)) {
    if (targetStance(own, fallback) === filter) wanted.add(target);
  }
  return shots.filter((shot) => wanted.has(targetOf(shot)));
}

/** Boards belong to the session's stance as a whole. Callers leave removed shots out. */
export function stanceSessionTotals(
  session: Pick<ShootingSession, 'stance' | 'dry_fire_results'>,
  itsShots: readonly Shot[],
  filter: StanceFilter,
): ShotTotals {
  const stance = stanceOfSession(session, itsShots);
  const countsBoards = filter === 'both' || filter === stance;
  const boards = boardTotals(countsBoards ? session.dry_fire_results : null, itsShots);
  const plotted = shotsInStance(scorableShots(itsShots, session.dry_fire_results), filter, stance);
  const hits = boards.hits + countHits(plotted, stance);
  const shots = boards.shots + plotted.length;
  return { hits, shots, misses: shots - hits };
}
