import type { CyclePhase, CycleStatistics } from '@/features/health/model/femaleCycle';
import type { RecoveryInput } from './recoveryInput';

// Each thing that a readiness score rests on, scored from 0 to 100 against the athlete's own days before.

/** Only their ratios count: whatever has data shares the whole score. */
export const FACTOR_WEIGHTS = {
  hrv: 0.38,
  restingHr: 0.17,
  sleep: 0.17,
  wellness: 0.38,
  cycle: 0.12,
  trainingLoad: 0.16,
};

export type Trend = 'up' | 'down' | 'stable' | 'unknown';

/** Of the texts under "health.recovery.status". */
export type FactorStatus =
  | 'excellent'
  | 'good'
  | 'moderate'
  | 'low'
  | 'elevated'
  | 'adequate'
  | 'poor'
  | 'suppressed'
  | 'menstrual'
  | 'optimal'
  | 'peak'
  | 'reduced'
  | 'fresh'
  | 'optimalLoad'
  | 'buildingFatigue'
  | 'highFatigue'
  | 'veryHighFatigue'
  | 'noData';

export interface FactorResult {
  /** Not rounded. */
  score: number;
  /** Up is better, whatever the value itself did. */
  trend: Trend;
  status: FactorStatus;
}

type Curve = readonly [x: number, score: number][];

/** Straight lines from one point of the curve to the next, level beyond its ends. */
function scoreAlong(curve: Curve, x: number): number {
  const next = curve.findIndex(([end]) => x < end);
  if (next < 0) return curve.at(-1)![1];
  if (next === 0) return curve[0]![1];
  const [[x0, y0], [x1, y1]] = [curve[next - 1]!, curve[next]!];
  return y0 + ((x - x0) / (x1 - x0)) * (y1 - y0);
}

/** The first status whose least score is reached. */
function statusFor(score: number, steps: readonly [least: number, status: FactorStatus][]) {
  return steps.find(([least]) => score >= least)![1];
}

/** Beyond the margin to either side. */
function trendOf(rise: number, margin: number): Trend {
  if (rise > margin) return 'up';
  return rise < -margin ? 'down' : 'stable';
}

const percentOff = (current: number, baseline: number) => ((current - baseline) / baseline) * 100;

/** By percent above the athlete's own mean. */
const hrvCurve: Curve = [
  [-30, 0],
  [-20, 25],
  [-10, 50],
  [-5, 70],
  [5, 85],
  [15, 100],
];
/** Milliseconds of somebody without a baseline. */
const USUAL_HRV = 50;
const USUAL_RESTING_HR = 60;

const feltStatus: [number, FactorStatus][] = [
  [85, 'excellent'],
  [70, 'good'],
  [50, 'moderate'],
  [25, 'suppressed'],
  [0, 'low'],
];

export function calculateHRVScore(
  current: number | null,
  baseline: number | null,
  variation: number | null = null,
): FactorResult | null {
  if (current === null) return null;
  const rise = percentOff(current, baseline ?? USUAL_HRV);
  const penalty = Math.min(15, Math.max(0, (variation ?? 0) - 10) * 1.5);
  const score = Math.max(0, scoreAlong(hrvCurve, rise) - penalty);
  const trend = baseline === null ? 'unknown' : trendOf(rise, 5);
  return { score, trend, status: statusFor(score, feltStatus) };
}

const restingHRCurve: Curve = [
  [-10, 100],
  [0, 70],
  [10, 40],
  [20, 0],
];

export function calculateRestingHRScore(
  current: number | null,
  baseline: number | null,
): FactorResult | null {
  if (current === null) return null;
  const rise = percentOff(current, baseline ?? USUAL_RESTING_HR);
  const score = scoreAlong(restingHRCurve, rise);
  return {
    score,
    trend: baseline === null ? 'unknown' : trendOf(-rise, 5),
    status: statusFor(score, [
      [85, 'excellent'],
      [65, 'good'],
      [45, 'moderate'],
      [0, 'elevated'],
    ]),
  };
}

/** By hours. The quality gives the other half. */
const sleepCurve: Curve = [
  [4, 0],
  [6, 30],
  [8, 50],
];

export function calculateSleepScore(
  night: RecoveryInput['lastSleep'],
  averageHours: number | null,
): FactorResult | null {
  if (!night) return null;
  const { sleep_hours: hours, sleep_quality } = night;
  const score = scoreAlong(sleepCurve, hours) + (((sleep_quality ?? 3) - 1) / 4) * 50;
  return {
    score,
    trend: averageHours === null ? 'unknown' : trendOf(hours - averageHours, 0.5),
    status: statusFor(score, [
      [85, 'excellent'],
      [65, 'good'],
      [45, 'adequate'],
      [0, 'poor'],
    ]),
  };
}

/** By points of the rating above the usual one. */
const wellnessCurve: Curve = [
  [-2.1, 0],
  [-1.5, 20],
  [-0.75, 45],
  [-0.25, 70],
  [0.25, 85],
  [1, 100],
];

export function calculateWellnessScore({
  current,
  baseline,
}: RecoveryInput['wellness']): FactorResult | null {
  if (baseline === null) return null;
  const rise = current - baseline;
  const score = scoreAlong(wellnessCurve, rise);
  return { score, trend: trendOf(rise, 0.25), status: statusFor(score, feltStatus) };
}

export function calculateCycleScore(
  phase: CyclePhase | null,
  day: number | null,
  statistics: CycleStatistics | null,
): FactorResult | null {
  if (phase === 'menstrual') {
    const trend = day !== null && day >= 3 ? 'up' : 'down';
    const isEarly = day !== null && day >= 1 && day <= 5;
    return { score: isEarly ? 10 + 5 * day : 35, trend, status: 'menstrual' };
  }
  if (phase === 'follicular') {
    const score = day === null || !statistics ? 75 : follicularScore(day, statistics);
    return { score, trend: 'up', status: 'optimal' };
  }
  if (phase === 'ovulation') return { score: 85, trend: 'stable', status: 'peak' };
  if (phase === null) return null;
  const score = day === null || !statistics ? 50 : lutealScore(day, statistics);
  return { score, trend: 'down', status: 'reduced' };
}

/** Rises towards the ovulation. */
function follicularScore(day: number, statistics: CycleStatistics): number {
  const { average_cycle_length: length, average_period_length: period } = statistics;
  const [span, into] = [length - 14 - period - 1, day - period];
  return span > 0 && into > 0 ? 75 + Math.min(1, into / span) * 15 : 75;
}

/** Falls towards the next period, faster at the end. */
function lutealScore(day: number, { average_cycle_length: length }: CycleStatistics): number {
  const into = day - (length - 14) - 2;
  if (into <= 0) return 50;
  const share = Math.min(1, into / 12);
  if (share <= 0.4) return 45;
  return share <= 0.7 ? 45 - (share - 0.4) * 33 : 35 - (share - 0.7) * 50;
}

/** By form. */
const loadSteps: readonly [least: number, score: number, status: FactorStatus][] = [
  [10, 92, 'fresh'],
  [5, 85, 'fresh'],
  [-10, 78, 'optimalLoad'],
  [-20, 60, 'buildingFatigue'],
  [-30, 42, 'highFatigue'],
  [Number.NEGATIVE_INFINITY, 25, 'veryHighFatigue'],
];

export function calculateTrainingLoadScore(tsb: number | null): FactorResult | null {
  if (tsb === null) return null;
  const [, score, status] = loadSteps.find(([least]) => tsb >= least)!;
  return { score, trend: tsb > 5 ? 'up' : tsb < -10 ? 'down' : 'stable', status };
}
