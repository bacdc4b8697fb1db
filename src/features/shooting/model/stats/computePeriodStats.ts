import { accuracyOf, boardTotals, scorableShots } from '@/features/shooting/model/dryFireBoard';
import { stanceOfSession } from '@/features/shooting/model/sessionStance';
import type { Shot, Stance } from '@/features/shooting/model/shot';
import { isShotHit } from '@/features/shooting/model/targetGeometry';
import { groupBy } from '@/shared/groupBy';
import { snapToWeekStart } from '@/shared/weeks';
import { type PeriodFigures, SHOT_POSITIONS, type Shooting, type TrendPoint } from './athleteStats';
import { Tally } from './Tally';

/** Accuracies are whole percent, null where nothing of the kind was shot. */
export interface PeriodShootingStats {
  totalSessions: number;
  totalShots: number;
  totalHits: number;
  avgAccuracy: number;
  /** With one decimal. */
  avgMissesPerSession: number;
  proneAccuracy: number | null;
  standingAccuracy: number | null;
  trainingAccuracy: number | null;
  zeroingAccuracy: number | null;
  raceAccuracy: number | null;
  shotPositionStats: PeriodFigures['shotPositionStats'];
  /** Oldest first. */
  trendData: TrendPoint[];
}

/** What the sessions of one period add up to, boards included. */
export function computePeriodStats(
  sessions: readonly Shooting[],
  bucket: 'week' | 'month',
): PeriodShootingStats {
  const all = new Tally();
  const [prone, standing] = [new Tally(), new Tally()];
  const tallyOf = (stance: Stance) => (stance === 'prone' ? prone : standing);
  const types = { training: new Tally(), zeroing: new Tally(), race: new Tally() };
  const positions = SHOT_POSITIONS.map(() => new Tally());
  const buckets = new Map<string, { tally: Tally; sessions: number }>();

  for (const { session, shots } of sessions) {
    const stance = stanceOfSession(session, shots);
    const boards = boardTotals(session.dry_fire_results, shots);
    const own = new Tally();
    own.add(boards.hits, boards.shots);
    tallyOf(stance).add(boards.hits, boards.shots);
    for (const target of targetsOf(scorableShots(shots, session.dry_fire_results))) {
      for (const [place, shot] of target.entries()) {
        const hits = isShotHit(shot, stance) ? 1 : 0;
        own.add(hits, 1);
        tallyOf(shot.stance || stance).add(hits, 1);
        positions[place]?.add(hits, 1);
      }
    }
    all.add(own.hits, own.shots);
    // A newer version may know other types.
    types[session.type]?.add(own.hits, own.shots);
    const date =
      bucket === 'week'
        ? snapToWeekStart(session.session_date, 'monday')
        : session.session_date.slice(0, 7);
    const point = buckets.get(date) ?? { tally: new Tally(), sessions: 0 };
    point.tally.add(own.hits, own.shots);
    point.sessions += 1;
    buckets.set(date, point);
  }

  const misses = all.shots - all.hits;
  return {
    totalSessions: sessions.length,
    totalShots: all.shots,
    totalHits: all.hits,
    avgAccuracy: accuracyOf(all),
    avgMissesPerSession:
      sessions.length === 0 ? 0 : Math.round((10 * misses) / sessions.length) / 10,
    proneAccuracy: prone.accuracy,
    standingAccuracy: standing.accuracy,
    trainingAccuracy: types.training.accuracy,
    zeroingAccuracy: types.zeroing.accuracy,
    raceAccuracy: types.race.accuracy,
    shotPositionStats: SHOT_POSITIONS.map((position, index) => ({
      position,
      total: positions[index]!.shots,
      hits: positions[index]!.hits,
      accuracy: accuracyOf(positions[index]!),
    })),
    trendData: [...buckets]
      .map(([date, { tally, sessions }]) => ({ date, accuracy: accuracyOf(tally), sessions }))
      .sort((one, other) => (one.date < other.date ? -1 : 1)),
  };
}

/** The shots of each target of a session, in the order in which they fell. */
export function targetsOf(shots: readonly Shot[]): Shot[][] {
  const targets = groupBy(shots, (shot) => shot.target_number ?? 1);
  return [...targets.values()].map((target) =>
    target.sort((one, other) => (one.shot_number ?? 0) - (other.shot_number ?? 0)),
  );
}
