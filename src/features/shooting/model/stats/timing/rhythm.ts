import type { Stance } from '@/features/shooting/model/shot';
import { groupBy } from '@/shared/groupBy';
import { mean, standardDeviation } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import { firstShots, shotToShot, splitsOf, type TimedShot, uninterrupted } from './timedShots';

/** Fewer splits say nothing. */
export const MIN_RHYTHM_SPLITS = 4;
export const MIN_FIRST_SHOT_SAMPLES = 3;

/** Rounded to tenths. */
export interface RhythmFigures {
  /** 0..100 */
  rhythmScore: number;
  /** Percent. */
  coefficientOfVariation: number;
  rhythmLevel: 'excellent' | 'good' | 'moderate' | 'inconsistent';
  /** Milliseconds. */
  standardDeviation: number;
}

export interface StanceRhythm {
  stance: Stance;
  /** Splits that count, and interruptions among the others. */
  n: number;
  excluded: number;
  rhythm: RhythmFigures | null;
}

/** Milliseconds, not rounded. */
export interface FirstShotFigures {
  avgMs: number;
  stdDev: number;
  fastestMs: number;
  slowestMs: number;
}

export interface StanceFirstShot {
  stance: Stance;
  n: number;
  excluded: number;
  firstShot: FirstShotFigures | null;
}

export function analyzeRhythm(splits: readonly number[]): RhythmFigures | null {
  if (splits.length < MIN_RHYTHM_SPLITS) return null;
  const deviation = standardDeviation(splits);
  const variation = (deviation / mean(splits)) * 100;
  return {
    rhythmScore: rounded(Math.max(0, 100 - 2 * variation), 10),
    coefficientOfVariation: rounded(variation, 10),
    rhythmLevel: rhythmLevel(variation),
    standardDeviation: rounded(deviation, 10),
  };
}

function rhythmLevel(variation: number): RhythmFigures['rhythmLevel'] {
  if (variation < 10) return 'excellent';
  if (variation < 20) return 'good';
  return variation < 35 ? 'moderate' : 'inconsistent';
}

/** Prone and standing have different cadences: one score over both would measure the gap between them. */
export function analyzeRhythmByStance(rows: readonly TimedShot[]): StanceRhythm[] {
  return splitsByStance(shotToShot(rows)).map(({ splits, ...rest }) => ({
    ...rest,
    rhythm: analyzeRhythm(splits),
  }));
}

export function analyzeFirstShotByStance(rows: readonly TimedShot[]): StanceFirstShot[] {
  return splitsByStance(firstShots(rows)).map(({ splits, ...rest }) => ({
    ...rest,
    firstShot: splits.length < MIN_FIRST_SHOT_SAMPLES ? null : firstShotFigures(splits),
  }));
}

function firstShotFigures(mounts: readonly number[]): FirstShotFigures {
  return {
    avgMs: mean(mounts),
    stdDev: standardDeviation(mounts),
    fastestMs: Math.min(...mounts),
    slowestMs: Math.max(...mounts),
  };
}

/** Prone first. A stance without rows has no entry. */
function splitsByStance(rows: readonly TimedShot[]) {
  const groups = groupBy(rows, ({ stance }) => stance);
  const stances = new Set<Stance>(['prone', 'standing', ...groups.keys()]);
  return [...stances].flatMap((stance) => {
    const own = groups.get(stance);
    if (!own) return [];
    const splits = splitsOf(uninterrupted(own));
    return { stance, n: splits.length, excluded: own.length - splits.length, splits };
  });
}
