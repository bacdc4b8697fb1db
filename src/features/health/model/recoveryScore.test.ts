import type { CyclePhase } from '@/features/health/model/femaleCycle';
import { calculateCycleScore } from './readinessFactors';
import { explainReadiness } from './readinessReasons';
import type { RecoveryInput } from './recoveryInput';
import { calculateRecoveryScore, readinessState } from './recoveryScore';

const nothing: RecoveryInput = {
  currentHRV: null,
  baselineHRV: null,
  hrvCV: null,
  currentRestingHR: null,
  baselineRestingHR: null,
  lastSleep: null,
  averageSleepHours: null,
  wellness: { current: 0, baseline: null, baselineDays: 0, day: null },
  cyclePhase: null,
  cycleDay: null,
  cycleStatistics: null,
  tsb: null,
};
const night = (sleep_hours: number, sleep_quality: number | null) => ({
  lastSleep: { date: '2026-01-10', sleep_hours, sleep_quality },
});
const felt = (current: number, baseline: number) => ({
  wellness: { current, baseline, baselineDays: 28, day: '2026-01-10' },
});
const hrv = (currentHRV: number, hrvCV: number | null = null) => ({
  currentHRV,
  baselineHRV: 100,
  hrvCV,
});
const restingHR = (currentRestingHR: number) => ({ currentRestingHR, baselineRestingHR: 50 });
const usual = { ...hrv(100), ...restingHR(50), ...night(8, 3), ...felt(3, 3) };
const best = { ...hrv(115), ...restingHR(45), ...night(8, 5), ...felt(4, 3) };

test.each<{
  is: string;
  input: Partial<RecoveryInput>;
  score: number | null;
  level: string | null;
}>([
  { is: 'a usual day', input: usual, score: 76, level: 'good' },
  { is: 'the best day', input: best, score: 100, level: 'excellent' },
  {
    is: 'the best day with a form of -25',
    input: { ...best, tsb: -25 },
    score: 60,
    level: 'moderate',
  },
  {
    is: 'the best day with a form of -10',
    input: { ...best, tsb: -10 },
    score: 97,
    level: 'excellent',
  },
  {
    is: 'the best day with a form of -10.1',
    input: { ...best, tsb: -10.1 },
    score: 82,
    level: 'good',
  },
  { is: 'the best day with a form of -31', input: { ...best, tsb: -31 }, score: 40, level: 'low' },
  { is: 'a night alone', input: night(7, 3.4), score: 70, level: 'good' },
  { is: 'a form alone', input: { tsb: 0 }, score: null, level: null },
  { is: 'nothing', input: {}, score: null, level: null },
])('$is scores $score', ({ input, score, level }) => {
  expect(calculateRecoveryScore({ ...nothing, ...input })).toMatchObject({ score, level });
});

test('what a score lacks is told', () => {
  expect(calculateRecoveryScore({ ...nothing, ...night(7, 3.4), tsb: 0 })).toMatchObject({
    isReliable: false,
    coreFactorsPresent: 1,
    presentFactors: ['sleep', 'trainingLoad'],
    absentFactors: ['hrv', 'restingHr', 'wellness'],
    factors: {
      hrv: { score: 0, weight: 0, trend: 'unknown', status: 'noData' },
      trainingLoad: { score: 78, status: 'optimalLoad' },
      cycle: null,
    },
    hrvCalibration: { isCalibrated: false, daysWithData: 0, daysRequired: 14, progress: 0 },
  });
  const wellness = { current: 3, baseline: null, baselineDays: 2, day: '2026-01-10' };
  const { wellnessCalibration } = calculateRecoveryScore({ ...nothing, wellness });
  expect(wellnessCalibration).toMatchObject({ isCalibrated: false, progress: 67 });
});

test.each([
  { input: hrv(105), score: 85, trend: 'stable', status: 'excellent' },
  { input: hrv(90), score: 50, trend: 'down', status: 'moderate' },
  { input: hrv(69), score: 0, trend: 'down', status: 'low' },
  { input: hrv(105, 12), score: 82, trend: 'stable', status: 'good' },
  { input: hrv(105, 25), score: 70, trend: 'stable', status: 'good' },
  { input: { currentHRV: 50 }, score: 78, trend: 'unknown', status: 'good' },
])('a variability of $input scores $score', ({ input, ...expected }) => {
  const { factors } = calculateRecoveryScore({ ...nothing, ...input });
  expect(factors.hrv).toMatchObject(expected);
});

test.each([
  { input: restingHR(50), factor: 'restingHR', score: 70, trend: 'stable', status: 'good' },
  { input: restingHR(55), factor: 'restingHR', score: 40, trend: 'down', status: 'elevated' },
  { input: restingHR(61), factor: 'restingHR', score: 0, trend: 'down', status: 'elevated' },
  { input: night(5, null), factor: 'sleep', score: 40, trend: 'unknown', status: 'poor' },
  { input: felt(2, 3), factor: 'wellness', score: 37, trend: 'down', status: 'suppressed' },
] as const)('$factor of $input scores $score', ({ input, factor, ...expected }) => {
  const { factors } = calculateRecoveryScore({ ...nothing, ...input });
  expect(factors[factor]).toMatchObject(expected);
});

test.each<[CyclePhase, number, number, string]>([
  ['menstrual', 1, 15, 'down'],
  ['menstrual', 3, 25, 'up'],
  ['menstrual', 6, 35, 'up'],
  ['follicular', 9, 82.5, 'up'],
  ['ovulation', 14, 85, 'stable'],
  ['luteal', 17, 45, 'down'],
  ['luteal', 22, 41.7, 'down'],
  ['luteal', 28, 20, 'down'],
])('day of the %s phase %i scores %d', (phase, day, score, trend) => {
  const lengths = { average_cycle_length: 28, average_period_length: 5 };
  const statistics = { cycle_count: 3, shortest_cycle: 28, longest_cycle: 28, ...lengths };
  const result = calculateCycleScore(phase, day, statistics)!;
  expect(result.score).toBeCloseTo(score, 1);
  expect(result.trend).toBe(trend);
});

test.each<{ input: Partial<RecoveryInput>; reasons: [string, object][] }>([
  { input: { ...hrv(91.6), ...felt(3, 3) }, reasons: [['hrvBelow', { pct: 8, hrv: 92 }]] },
  { input: { ...hrv(92.5), ...restingHR(53.4), ...night(6.96, 3) }, reasons: [] },
  { input: restingHR(53.5), reasons: [['rhrAbove', { bpm: 4, rhr: 54 }]] },
  { input: { ...night(8, 3), averageSleepHours: 8.2 }, reasons: [] },
  {
    input: { ...best, averageSleepHours: 7, tsb: -10.5 },
    reasons: [
      ['fatigueCap', { tsb: -10 }],
      ['hrvAbove', { pct: 15, hrv: 115 }],
      ['rhrBelow', { bpm: 5, rhr: 45 }],
      ['sleepGood', { hours: 8 }],
      ['wellnessHigh', { value: 4 }],
    ],
  },
  { input: { tsb: -20 }, reasons: [] },
])('$input is explained by $reasons', ({ input, reasons }) => {
  const all = { ...nothing, ...input };
  const explained = explainReadiness(calculateRecoveryScore(all), all);
  expect(explained.map(({ key, params }) => [key, params])).toEqual(reasons);
});

test('what costs more comes first', () => {
  const input = { ...nothing, ...night(5, 3), ...hrv(70), ...restingHR(55), tsb: -12 };
  const reasons = explainReadiness(calculateRecoveryScore(input), input);
  expect(reasons.map(({ key }) => key)).toEqual([
    'hrvBelow',
    'rhrAbove',
    'sleepShort',
    'fatigueCap',
  ]);
  // HRV weighs 0.38 of 0.88.
  expect(reasons[0]!.drag).toBeCloseTo((100 * 0.38) / 0.88);
});

test('the colours of the history', () => {
  expect([null, 65, 64, 44].map(readinessState)).toEqual(['none', 'ready', 'caution', 'rest']);
});
