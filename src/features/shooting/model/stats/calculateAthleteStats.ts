import { stanceSessionTotals } from '@/features/shooting/model/sessionStance';
import { percentage } from '@/features/shooting/model/targetGeometry';
import type { Shooting } from './athleteStats';
import type { Tally } from './Tally';
import { tallyShootings } from './tallyShootings';

const RECENT_SESSIONS = 10;

/** All that an athlete ever shot. Accuracies are percent, not rounded, and null without shots. */
export interface AthleteShootingTotals {
  /** Those without shots too. */
  totalSessions: number;
  totalShots: number;
  totalHits: number;
  overallAccuracy: number | null;
  proneAccuracy: number | null;
  standingAccuracy: number | null;
  trainingAccuracy: number | null;
  zeroingAccuracy: number | null;
  raceAccuracy: number | null;
  /** The accuracies of the latest ten sessions with shots, oldest first. */
  recentTrend: number[];
}

export function calculateAthleteStats(sessions: readonly Shooting[]): AthleteShootingTotals {
  const { all, stances, types, totalSessions } = tallyShootings(sessions);
  return {
    totalSessions,
    totalShots: all.shots,
    totalHits: all.hits,
    overallAccuracy: accuracyOf(all),
    proneAccuracy: accuracyOf(stances.prone),
    standingAccuracy: accuracyOf(stances.standing),
    trainingAccuracy: accuracyOf(types.training),
    zeroingAccuracy: accuracyOf(types.zeroing),
    raceAccuracy: accuracyOf(types.race),
    recentTrend: [...sessions]
      .sort(newestFirst)
      .flatMap(
        ({ session, shots }) => accuracyOf(stanceSessionTotals(session, shots, 'both')) ?? [],
      )
      .slice(0, RECENT_SESSIONS)
      .reverse(),
  };
}

const accuracyOf = ({ hits, shots }: Pick<Tally, 'hits' | 'shots'>) =>
  shots === 0 ? null : percentage(hits, shots);

/** Those of one day stay as they are. */
export const newestFirst = ({ session: one }: Shooting, { session: other }: Shooting) =>
  other.session_date.localeCompare(one.session_date);
