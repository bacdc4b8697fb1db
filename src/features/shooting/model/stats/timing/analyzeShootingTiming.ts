import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import type { ShootingInsight } from '@/features/shooting/model/stats/shootingInsight';
import { mean } from '@/shared/mean';
import { analyzeCadence, type CadenceFigures } from './cadence';
import { findOptimalPaceRange, type PaceRange } from './paceRange';
import { analyzePositionTiming, type PositionTiming } from './positionTiming';
import {
  analyzeFirstShotByStance,
  analyzeRhythmByStance,
  type RhythmFigures,
  type StanceFirstShot,
  type StanceRhythm,
} from './rhythm';
import { firstShots, shotToShot, splitsOf, timedShots, uninterrupted } from './timedShots';
import { generateTimingInsights } from './timingInsights';
import { analyzeTimingProgress, type TimingProgress } from './timingProgress';

/** With fewer there is no analysis. */
export const MIN_TIMED_SHOTS = 5;

/** Milliseconds, not rounded. The time to the first shot is apart from the splits between shots. */
export interface ShootingTimingAnalysis {
  avgSplitMs: number;
  fastestSplitMs: number;
  slowestSplitMs: number;
  /** All timed shots, also first ones and interruptions; 0 when there are too few. */
  totalWithSplits: number;
  totalShotToShot: number;
  excludedIntervals: number;
  avgFirstShotMs: number;
  totalFirstShots: number;
  excludedMounts: number;
  /** Only where all splits are of one stance. */
  rhythm: RhythmFigures | null;
  rhythmByStance: StanceRhythm[];
  firstShotByStance: StanceFirstShot[];
  cadence: CadenceFigures | null;
  positionTiming: PositionTiming[];
  optimalPace: PaceRange | null;
  progress: TimingProgress | null;
  insights: ShootingInsight[];
}

const nothing: ShootingTimingAnalysis = {
  avgSplitMs: 0,
  fastestSplitMs: 0,
  slowestSplitMs: 0,
  totalWithSplits: 0,
  totalShotToShot: 0,
  excludedIntervals: 0,
  avgFirstShotMs: 0,
  totalFirstShots: 0,
  excludedMounts: 0,
  rhythm: null,
  rhythmByStance: [],
  firstShotByStance: [],
  cadence: null,
  positionTiming: [],
  optimalPace: null,
  progress: null,
  insights: [],
};

/** Over these sessions alone. Callers leave removed shots out. */
export function analyzeShootingTiming(
  sessions: readonly ShootingSession[],
  shots: readonly Shot[],
  now = new Date(),
): ShootingTimingAnalysis {
  const rows = timedShots(sessions, shots);
  if (rows.length < MIN_TIMED_SHOTS) return nothing;
  const [intervals, mounts] = [shotToShot(rows), firstShots(rows)];
  const splits = splitsOf(uninterrupted(intervals)).sort((a, b) => a - b);
  const mountTimes = splitsOf(uninterrupted(mounts));
  const rhythmByStance = analyzeRhythmByStance(rows);
  const figures = {
    rhythmByStance,
    firstShotByStance: analyzeFirstShotByStance(rows),
    cadence: analyzeCadence(rows),
    positionTiming: analyzePositionTiming(rows),
    optimalPace: findOptimalPaceRange(rows),
    progress: analyzeTimingProgress(sessions, rows, now),
  };
  return {
    avgSplitMs: mean(splits),
    fastestSplitMs: splits[0] ?? 0,
    slowestSplitMs: splits.at(-1) ?? 0,
    totalWithSplits: rows.length,
    totalShotToShot: splits.length,
    excludedIntervals: intervals.length - splits.length,
    avgFirstShotMs: mean(mountTimes),
    totalFirstShots: mountTimes.length,
    excludedMounts: mounts.length - mountTimes.length,
    rhythm: rhythmByStance.length === 1 ? rhythmByStance[0]!.rhythm : null,
    ...figures,
    insights: generateTimingInsights(figures),
  };
}
