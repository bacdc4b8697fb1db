import { accuracyOf } from '@/features/shooting/model/dryFireBoard';
import type { Shot } from '@/features/shooting/model/shot';
import { groupBy } from '@/shared/groupBy';
import { accuracyTrend, type PeriodFigures, type Shooting, type TrendPoint } from './athleteStats';
import { SHOT_POSITIONS, tallyShootings } from './tallyShootings';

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

/** What the sessions of one period add up to, boards included; they begin with the oldest. */
export function computePeriodStats(
  sessions: readonly Shooting[],
  interval: 'week' | 'month',
): PeriodShootingStats {
  const { all, stances, types, positions, totalSessions } = tallyShootings(
    sessions,
    'both',
    inOrder,
  );
  const misses = all.shots - all.hits;
  return {
    totalSessions,
    totalShots: all.shots,
    totalHits: all.hits,
    avgAccuracy: accuracyOf(all),
    avgMissesPerSession:
      sessions.length === 0 ? 0 : Math.round((10 * misses) / sessions.length) / 10,
    proneAccuracy: stances.prone.accuracy,
    standingAccuracy: stances.standing.accuracy,
    trainingAccuracy: types.training.accuracy,
    zeroingAccuracy: types.zeroing.accuracy,
    raceAccuracy: types.race.accuracy,
    shotPositionStats: positions.map((tally, index) => ({
      position: SHOT_POSITIONS[index]!,
      total: tally.shots,
      hits: tally.hits,
      accuracy: accuracyOf(tally),
    })),
    trendData: accuracyTrend(sessions, interval, 'both'),
  };
}

const inOrder = (shots: readonly Shot[]) =>
  targetsOf(shots).flatMap((target) =>
    target.map((shot, place): [number, Shot] => [place + 1, shot]),
  );

/** The shots of each target of a session, in the order in which they fell. */
export function targetsOf(shots: readonly Shot[]): Shot[][] {
  const targets = groupBy(shots, (shot) => shot.target_number ?? 1);
  return [...targets.values()].map((target) =>
    target.sort((one, other) => (one.shot_number ?? 0) - (other.shot_number ?? 0)),
  );
}
