import { stanceSessionTotals } from '@/features/shooting/model/sessionStance';
import { percentage } from '@/features/shooting/model/targetGeometry';
import type { Shooting } from './athleteStats';
import { Tally } from './Tally';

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
  const all = new Tally();
  const stances = { prone: new Tally(), standing: new Tally() };
  const types = { training: new Tally(), zeroing: new Tally(), race: new Tally() };
  for (const { session, shots } of sessions) {
    const totals = stanceSessionTotals(session, shots, 'both');
    all.add(totals.hits, totals.shots);
    // A newer version may know other types.
    types[session.type]?.add(totals.hits, totals.shots);
    // One session may hold both stances.
    for (const stance of ['prone', 'standing'] as const) {
      const { hits, shots: count } = stanceSessionTotals(session, shots, stance);
      stances[stance].add(hits, count);
    }
  }
  return {
    totalSessions: sessions.length,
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
