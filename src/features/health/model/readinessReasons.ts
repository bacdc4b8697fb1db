import { rounded } from '@/shared/rounded';
import type { RecoveryInput } from './recoveryInput';
import { type FactorScore, type RecoveryScore, readinessState } from './recoveryScore';

/** One reason behind a score, by its text under "health.recovery.why". */
export interface ReadinessReason {
  key:
    | 'hrvBelow'
    | 'hrvAbove'
    | 'rhrAbove'
    | 'rhrBelow'
    | 'sleepShort'
    | 'sleepGood'
    | 'wellnessLow'
    | 'wellnessHigh'
    | 'fatigueCap';
  /** What the text shows. */
  params: Record<string, number>;
  /** The points that it costs; 0 for what speaks in favour. */
  drag: number;
}

/** Differences that are worth a word: percent, beats per minute, hours, points of the rating. */
const HRV_PERCENT = 8;
const RESTING_HR_BPM = 4;
const SHORT_NIGHT = 7;
const GOOD_NIGHT = 8;
const WELLNESS_POINTS = 0.5;
const FATIGUE_DRAG = 5;

const dragOf = ({ score, weight }: FactorScore) => (100 - score) * weight;

/** What a low score comes from where no value is unusual; null where that isn't shared with the reader. */
export function lowestFactor({ factors }: RecoveryScore) {
  const costs = (Object.keys(factors) as (keyof typeof factors)[]).flatMap((key) => {
    const factor = factors[key];
    if (!factor || factor.status === 'noData') return [];
    const { status, score } = factor;
    return readinessState(score) === 'ready' ? [] : { key, status, drag: dragOf(factor) };
  });
  return costs.sort((a, b) => b.drag - a.drag)[0] ?? null;
}

/** Whether any value has others before it, so that it can be as usual. */
export const knowsUsual = (input: RecoveryInput): boolean =>
  (input.currentHRV !== null && !input.isFirstHRV) ||
  (input.currentRestingHR !== null && !input.isFirstRestingHR) ||
  (input.lastSleep !== null && !input.isFirstNight) ||
  input.wellness.baseline !== null;

/** What costs most comes first. */
export function explainReadiness(
  { hasScore, factors }: RecoveryScore,
  input: RecoveryInput,
): ReadinessReason[] {
  if (!hasScore) return [];
  const { currentHRV, baselineHRV, currentRestingHR, baselineRestingHR } = input;
  const { lastSleep, averageSleepHours, wellness, tsb } = input;
  const reasons: ReadinessReason[] = [];
  const add = (key: ReadinessReason['key'], params: ReadinessReason['params'], drag = 0) =>
    reasons.push({ key, params, drag });

  if (currentHRV !== null && baselineHRV) {
    const percent = rounded(((currentHRV - baselineHRV) / baselineHRV) * 100);
    const params = { pct: Math.abs(percent), hrv: rounded(currentHRV) };
    if (percent <= -HRV_PERCENT) add('hrvBelow', params, dragOf(factors.hrv));
    else if (percent >= HRV_PERCENT) add('hrvAbove', params);
  }
  if (currentRestingHR !== null && baselineRestingHR !== null) {
    const rise = rounded(currentRestingHR - baselineRestingHR);
    const params = { bpm: Math.abs(rise), rhr: rounded(currentRestingHR) };
    if (rise >= RESTING_HR_BPM) add('rhrAbove', params, dragOf(factors.restingHR));
    else if (rise <= -RESTING_HR_BPM) add('rhrBelow', params);
  }
  if (lastSleep) {
    const hours = rounded(lastSleep.sleep_hours, 10);
    const isUsual = averageSleepHours !== null && hours >= averageSleepHours;
    if (hours < SHORT_NIGHT) add('sleepShort', { hours }, dragOf(factors.sleep));
    else if (hours >= GOOD_NIGHT && isUsual) add('sleepGood', { hours });
  }
  if (wellness.baseline !== null) {
    const rise = wellness.current - wellness.baseline;
    const value = rounded(wellness.current, 10);
    const baseline = rounded(wellness.baseline, 10);
    if (rise <= -WELLNESS_POINTS) add('wellnessLow', { value, baseline }, dragOf(factors.wellness));
    else if (rise >= WELLNESS_POINTS) add('wellnessHigh', { value });
  }
  // Such a form caps every score.
  if (tsb !== null && tsb < -10) add('fatigueCap', { tsb: rounded(tsb) }, FATIGUE_DRAG);
  return reasons.sort((a, b) => b.drag - a.drag);
}
