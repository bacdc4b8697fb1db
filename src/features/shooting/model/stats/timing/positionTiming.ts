import { mean, standardDeviation } from '@/shared/mean';
import { shotToShot, splitsOf, type TimedShot, uninterrupted } from './timedShots';

const positions = [1, 2, 3, 4, 5];

/** Of one place in the bouts; milliseconds and percent, not rounded. */
export interface PositionTiming {
  position: number;
  /** The first shot's is mostly the time to get into position. */
  avgMs: number;
  stdDev: number;
  count: number;
  /** Interruptions among them. */
  excluded: number;
  accuracyAtPosition: number;
  /** Against the usual split between two shots; 0 where one of the two is missing. */
  vsAverage: number;
}

export function analyzePositionTiming(rows: readonly TimedShot[]): PositionTiming[] {
  const inBouts = rows.filter((row) => row.inBout && positions.includes(row.shotNumber));
  const average = mean(splitsOf(uninterrupted(shotToShot(inBouts))));
  return positions.map((position) => {
    const own = inBouts.filter(({ shotNumber }) => shotNumber === position);
    const splits = splitsOf(uninterrupted(own));
    const avgMs = mean(splits);
    return {
      position,
      avgMs,
      stdDev: standardDeviation(splits),
      count: own.length,
      excluded: own.length - splits.length,
      accuracyAtPosition: hitRate(own),
      vsAverage: avgMs === 0 || average === 0 ? 0 : avgMs - average,
    };
  });
}

/** Percent. */
export function hitRate(rows: readonly TimedShot[]): number {
  return rows.length === 0 ? 0 : (rows.filter(({ isHit }) => isHit).length / rows.length) * 100;
}
