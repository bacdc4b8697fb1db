import { boardTotals, scorableShots } from '@/features/shooting/model/dryFireBoard';
import {
  type StanceFilter,
  shotsInStance,
  stanceOfSession,
} from '@/features/shooting/model/sessionStance';
import type { Shot } from '@/features/shooting/model/shot';
import { effectiveStance, isShotHit } from '@/features/shooting/model/targetGeometry';
import type { Shooting } from './athleteStats';
import { Tally } from './Tally';

export const SHOT_POSITIONS = [1, 2, 3, 4, 5] as const;
export type ShotPosition = (typeof SHOT_POSITIONS)[number];

/** Gives each shot its position. */
type Numbering = (shots: readonly Shot[]) => [position: number, shot: Shot][];

const asNumbered: Numbering = (shots) => shots.map((shot) => [shot.shot_number, shot]);

/** All that counts hits and shots of several sessions. A shot counts for its own stance, a board for its session's. */
export function tallyShootings(
  sessions: readonly Shooting[],
  filter: StanceFilter = 'both',
  numbered = asNumbered,
) {
  const all = new Tally();
  const stances = { prone: new Tally(), standing: new Tally() };
  const types = { training: new Tally(), zeroing: new Tally(), race: new Tally() };
  // Of recorded shots alone: a board doesn't tell which shot missed.
  const positions = SHOT_POSITIONS.map(() => new Tally());
  let totalSessions = 0;
  for (const { session, shots } of sessions) {
    const { type, dry_fire_results } = session;
    const stance = stanceOfSession(session, shots);
    const kept = shotsInStance(shots, filter, stance);
    const own = new Tally();
    for (const [position, shot] of numbered(scorableShots(kept, dry_fire_results))) {
      const hits = isShotHit(shot, stance) ? 1 : 0;
      own.add(hits, 1);
      stances[effectiveStance(shot.stance, stance)].add(hits, 1);
      positions[position - 1]?.add(hits, 1);
    }
    const countsBoards = filter === 'both' || filter === stance;
    const boards = boardTotals(countsBoards ? dry_fire_results : null, shots);
    own.add(boards.hits, boards.shots);
    stances[stance].add(boards.hits, boards.shots);
    all.add(own.hits, own.shots);
    // A newer version may know other types.
    types[type]?.add(own.hits, own.shots);
    if (filter === 'both' || kept.length > 0 || boards.shots > 0) totalSessions += 1;
  }
  return { all, stances, types, positions, totalSessions };
}
