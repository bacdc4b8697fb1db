import { boardTotals, scorableShots } from '@/features/shooting/model/dryFireBoard';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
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
export function analyseShooting(
  sessions: readonly Pick<ShotSession, 'session' | 'shots'>[],
): ShootingAnalysis {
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

/** The same in percentages, and with each session's id and day; null without a session. */
export function computeEventAthleteAnalysis(
  sessions: readonly ShootingSession[],
  shotsOf: ReadonlyMap<string, readonly Shot[]>,
) {
  if (sessions.length === 0) return null;
  const { prone, standing, positions, trend, best, worst } = analyseShooting(
    sessions.map((session) => ({ session, shots: shotsOf.get(session.id) ?? [] })),
  );
  const resultOf = ({ session: { id, session_date, type }, accuracy }: SessionAccuracy) => ({
    id,
    date: session_date,
    accuracy,
    type,
  });
  return {
    proneAccuracy: percentOf(prone) ?? 0,
    standingAccuracy: percentOf(standing) ?? 0,
    shotPositionStats: positions.map(({ hits, shots }, index) => ({
      position: index + 1,
      total: shots,
      hits,
      accuracy: percentOf({ hits, shots }) ?? 0,
    })),
    accuracyTrend: trend.map(resultOf),
    bestSession: best ? resultOf(best) : null,
    worstSession: worst ? resultOf(worst) : null,
  };
}

function add({ hits, shots }: Tally, ...sums: (Tally | undefined)[]): void {
  for (const sum of sums) {
    if (!sum) continue;
    sum.hits += hits;
    sum.shots += shots;
  }
}
