import { boardTotals, scorableShots } from '@/features/shooting/model/dryFireBoard';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import { effectiveStance, isShotHit } from '@/features/shooting/model/targetGeometry';
import type { ShotSession } from './athleteShooting';

export interface Tally {
  hits: number;
  shots: number;
}

export interface SessionAccuracy {
  session: ShootingSession;
  /** Percent, not rounded. */
  accuracy: number;
}

export interface ShootingAnalysis {
  prone: Tally;
  standing: Tally;
  /** Of the first to the fifth shot at a target; boards don't tell which shot hit. */
  positions: Tally[];
  /** The ten latest with a result, the oldest first. */
  trend: SessionAccuracy[];
  best?: SessionAccuracy;
  worst?: SessionAccuracy;
}

const TREND_LENGTH = 10;

/** What was never shot isn't 0 %. */
export const percentOf = ({ hits, shots }: Tally) => (shots === 0 ? null : (100 * hits) / shots);

/** Takes the shootings newest first. */
export function analyseShooting(sessions: readonly ShotSession[]): ShootingAnalysis {
  const [prone, standing, ...positions] = Array.from({ length: 7 }, () => ({ hits: 0, shots: 0 }));
  const results: SessionAccuracy[] = [];
  for (const { session, shots } of sessions) {
    const own = { hits: 0, shots: 0 };
    const stanceOf = (stance: string) => (stance === 'prone' ? prone! : standing!);
    for (const shot of scorableShots(shots, session.dry_fire_results)) {
      const stance = effectiveStance(shot.stance, session.stance);
      const tally = { hits: Number(isShotHit(shot, stance)), shots: 1 };
      add(tally, own, stanceOf(stance), positions[shot.shot_number - 1]);
    }
    const boards = boardTotals(session.dry_fire_results, shots);
    add(boards, own, stanceOf(effectiveStance(session.stance)));
    const accuracy = percentOf(own);
    if (accuracy !== null) results.push({ session, accuracy });
  }
  const ranked = [...results].sort((one, other) => other.accuracy - one.accuracy);
  return {
    prone: prone!,
    standing: standing!,
    positions,
    trend: results.slice(0, TREND_LENGTH).reverse(),
    best: ranked[0],
    worst: ranked.at(-1),
  };
}

function add({ hits, shots }: Tally, ...sums: (Tally | undefined)[]): void {
  for (const sum of sums) {
    if (!sum) continue;
    sum.hits += hits;
    sum.shots += shots;
  }
}
