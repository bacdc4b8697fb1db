import { groupBy } from '@/shared/groupBy';
import { mean } from '@/shared/mean';
import { shotToShot, splitsOf, type TimedShot, uninterrupted } from './timedShots';

export const MIN_CADENCE_SPLITS = 4;
export const MIN_SESSIONS_FOR_CADENCE = 3;

/** Milliseconds between the start and the end of a session from which on its pace has changed. */
const PACE_CHANGE_MS = 100;
const FASTER_SESSION_MS = 50;

/** Not rounded. */
export interface CadenceFigures {
  shotsPerMinute: number;
  sessionTrend: 'accelerating' | 'decelerating' | 'stable';
  /** Milliseconds; below 0 the end of a session is faster than its start. */
  avgPaceChange: number;
  /** Percent of the sessions that get faster. */
  accelerationRate: number;
}

export function analyzeCadence(rows: readonly TimedShot[]): CadenceFigures | null {
  const sessions = [...groupBy(uninterrupted(shotToShot(rows)), ({ sessionId }) => sessionId)]
    .map(([, own]) => splitsOf(own))
    .filter((splits) => splits.length >= MIN_CADENCE_SPLITS);
  if (sessions.length < MIN_SESSIONS_FOR_CADENCE) return null;
  const changes = sessions.map((splits) => mean(splits.slice(-2)) - mean(splits.slice(0, 2)));
  const avgPaceChange = mean(changes);
  const faster = changes.filter((change) => change < -FASTER_SESSION_MS);
  return {
    shotsPerMinute: 60_000 / mean(sessions.flat()),
    sessionTrend: trendOf(avgPaceChange),
    avgPaceChange,
    accelerationRate: (faster.length / changes.length) * 100,
  };
}

function trendOf(paceChange: number): CadenceFigures['sessionTrend'] {
  if (paceChange < -PACE_CHANGE_MS) return 'accelerating';
  return paceChange > PACE_CHANGE_MS ? 'decelerating' : 'stable';
}
