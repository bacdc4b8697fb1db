import type { CyclePhase } from '@/features/health/model/femaleCycle';
import { rounded } from '@/shared/rounded';
import {
  calculateCycleScore,
  calculateHRVScore,
  calculateRestingHRScore,
  calculateSleepScore,
  calculateTrainingLoadScore,
  calculateWellnessScore,
  FACTOR_WEIGHTS,
  type FactorResult,
  type FactorStatus,
  type Trend,
} from './readinessFactors';
import type { RecoveryInput } from './recoveryInput';
import { WELLNESS_MIN_BASELINE_DAYS } from './wellnessReading';

type FactorKey = keyof typeof FACTOR_WEIGHTS;
const FACTOR_KEYS = Object.keys(FACTOR_WEIGHTS) as FactorKey[];

/** The others never make a score on their own. */
export const CORE_FACTORS = ['hrv', 'restingHr', 'sleep', 'wellness'] as const;
type CoreFactor = (typeof CORE_FACTORS)[number];
export const MIN_CORE_FACTORS = 1;
const RELIABLE_CORE_FACTORS = 2;
const HRV_CALIBRATION_DAYS = 14;

export interface FactorScore {
  /** 0..100; 0 without data. */
  score: number;
  /** The share of the whole score. */
  weight: number;
  trend: Trend;
  status: FactorStatus;
}

export interface Calibration {
  isCalibrated: boolean;
  daysWithData: number;
  daysRequired: number;
  /** Percent. */
  progress: number;
}

/** From the best to the worst, with the least score of each and what it recommends. */
const levels = [
  [85, 'excellent', 'high_intensity'],
  [65, 'good', 'moderate_training'],
  [45, 'moderate', 'light_training'],
  [25, 'low', 'active_recovery'],
  [0, 'poor', 'rest'],
] as const;

export type RecoveryLevel = (typeof levels)[number][1];
export type Recommendation = (typeof levels)[number][2];

/** How ready somebody is to train. */
export interface RecoveryScore {
  /** 0..100. */
  score: number | null;
  level: RecoveryLevel | null;
  hasScore: boolean;
  factors: Record<'hrv' | 'restingHR' | 'sleep' | 'wellness', FactorScore> &
    Record<'cycle' | 'trainingLoad', FactorScore | null>;
  recommendation: Recommendation | null;
  isReliable: boolean;
  missingData: CoreFactor[];
  presentFactors: FactorKey[];
  absentFactors: CoreFactor[];
  coreFactorsPresent: number;
  coreFactorsTotal: number;
  cyclePhase: CyclePhase | null;
  hrvCalibration: Calibration;
  wellnessCalibration: Calibration;
}

export function renormalisedWeights(
  present: readonly FactorKey[],
): Partial<Record<FactorKey, number>> {
  const sum = present.reduce((total, key) => total + FACTOR_WEIGHTS[key], 0);
  return Object.fromEntries(present.map((key) => [key, FACTOR_WEIGHTS[key] / sum]));
}

/** Nobody is ready while tired from training, whatever the heart says. */
function applyFatigueCap(score: number, tsb: number | null): number {
  if (tsb === null || tsb >= -10) return score;
  return Math.min(score, tsb < -30 ? 40 : tsb < -20 ? 60 : 82);
}

function toFactorScore(result: FactorResult | null, weight = 0): FactorScore {
  if (!result) return { score: 0, weight: 0, trend: 'unknown', status: 'noData' };
  return { ...result, score: rounded(result.score), weight };
}

const calibration = (daysWithData: number, daysRequired: number): Calibration => ({
  isCalibrated: daysWithData >= daysRequired,
  daysWithData,
  daysRequired,
  progress: Math.min(100, rounded((daysWithData / daysRequired) * 100)),
});

export function calculateRecoveryScore(input: RecoveryInput): RecoveryScore {
  const { wellness, tsb, cyclePhase } = input;
  const results: Record<FactorKey, FactorResult | null> = {
    hrv: calculateHRVScore(input.currentHRV, input.baselineHRV, input.hrvCV),
    restingHr: calculateRestingHRScore(input.currentRestingHR, input.baselineRestingHR),
    sleep: calculateSleepScore(input.lastSleep, input.averageSleepHours),
    wellness: calculateWellnessScore(wellness),
    cycle: calculateCycleScore(cyclePhase, input.cycleDay, input.cycleStatistics),
    trainingLoad: calculateTrainingLoadScore(tsb),
  };
  const presentFactors = FACTOR_KEYS.filter((key) => results[key]);
  const missingData = CORE_FACTORS.filter((key) => !results[key]);
  const coreFactorsPresent = CORE_FACTORS.length - missingData.length;
  const hasScore = coreFactorsPresent >= MIN_CORE_FACTORS;

  const weights = renormalisedWeights(presentFactors);
  const blend = presentFactors.reduce((sum, key) => sum + results[key]!.score * weights[key]!, 0);
  const score = hasScore ? rounded(applyFatigueCap(blend, tsb)) : null;
  const [, level, recommendation] =
    score === null ? [0, null, null] : levels.find(([least]) => score >= least)!;

  const factor = (key: FactorKey) => toFactorScore(results[key], weights[key]);
  return {
    score,
    level,
    hasScore,
    factors: {
      hrv: factor('hrv'),
      restingHR: factor('restingHr'),
      sleep: factor('sleep'),
      wellness: factor('wellness'),
      cycle: results.cycle && factor('cycle'),
      trainingLoad: results.trainingLoad && factor('trainingLoad'),
    },
    recommendation,
    isReliable: coreFactorsPresent >= RELIABLE_CORE_FACTORS,
    missingData,
    presentFactors,
    absentFactors: missingData,
    coreFactorsPresent,
    coreFactorsTotal: CORE_FACTORS.length,
    cyclePhase,
    hrvCalibration: calibration(input.hrvDataDays ?? 0, HRV_CALIBRATION_DAYS),
    wellnessCalibration: calibration(wellness.baselineDays, WELLNESS_MIN_BASELINE_DAYS),
  };
}

/** The colour of a day in the history. */
export function readinessState(score: number | null): 'ready' | 'caution' | 'rest' | 'none' {
  if (score === null) return 'none';
  if (score >= 65) return 'ready';
  return score >= 45 ? 'caution' : 'rest';
}
