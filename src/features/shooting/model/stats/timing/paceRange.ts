import { hitRate } from './positionTiming';
import { shotToShot, type TimedShot, uninterrupted } from './timedShots';

export const MIN_SHOTS_FOR_PACE = 20;

/** The middle half of the splits, and how it hits against the rest; percent, not rounded. */
export interface PaceRange {
  minMs: number;
  /** The first split above the range. */
  maxMs: number;
  accuracyInRange: number;
  accuracyOutsideRange: number;
  confidence: 'high' | 'medium' | 'low';
}

export function findOptimalPaceRange(rows: readonly TimedShot[]): PaceRange | null {
  const sorted = uninterrupted(shotToShot(rows)).sort((a, b) => a.splitMs - b.splitMs);
  const n = sorted.length;
  if (n < MIN_SHOTS_FOR_PACE) return null;
  const [low, high] = [Math.floor(n * 0.25), Math.floor(n * 0.75)];
  return {
    minMs: sorted[low]!.splitMs,
    maxMs: sorted[high]!.splitMs,
    accuracyInRange: hitRate(sorted.slice(low, high)),
    accuracyOutsideRange: hitRate([...sorted.slice(0, low), ...sorted.slice(high)]),
    confidence: n >= 100 ? 'high' : n >= 50 ? 'medium' : 'low',
  };
}
