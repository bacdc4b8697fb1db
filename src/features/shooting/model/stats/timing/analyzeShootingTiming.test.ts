import { inTimeZones } from '@/testing/inTimeZones';
import { makeTimedShooting } from '@/testing/makeTimedShooting';
import { analyzeShootingTiming } from './analyzeShootingTiming';
import { analyzeRhythm } from './rhythm';

const now = new Date('2026-03-31T12:00:00Z');
const analyze = (...timed: Parameters<typeof makeTimedShooting>[0]) => {
  const { sessions, shots } = makeTimedShooting(timed);
  return analyzeShootingTiming(sessions, shots, now);
};
/** A target without a first split, so that all of these lie between two shots. */
const between = (...splits: number[]) => [null, ...splits];

test.each([
  { splits: [1000, 2000, 3000, 4000], figures: [10.6, 44.7, 'inconsistent', 1118] },
  { splits: [2000, 2100, 1900, 2000], figures: [92.9, 3.5, 'excellent', 70.7] },
  { splits: [1000, 1000, 1000, 9000], figures: [0, 115.5, 'inconsistent', 3464.1] },
  { splits: [900, 1100, 900, 1100], figures: [80, 10, 'good', 100] },
  { splits: [800, 1200, 800, 1200], figures: [60, 20, 'moderate', 200] },
])('the rhythm of $splits is $figures', ({ splits, figures }) => {
  expect(Object.values(analyzeRhythm(splits)!)).toEqual(figures);
});

test('four timed shots are too few, five tell', () => {
  const few = analyze({ targets: [[8000, 2000, 2100, 2200]] });
  expect(few).toMatchObject({ totalWithSplits: 0, rhythm: null, positionTiming: [], insights: [] });
  const { positionTiming, ...enough } = analyze({
    targets: [[8000, 2000, 2100, 1900, 2000]],
    misses: [2],
  });
  expect(enough).toMatchObject({
    avgSplitMs: 2000,
    fastestSplitMs: 1900,
    slowestSplitMs: 2100,
    totalWithSplits: 5,
    totalShotToShot: 4,
    avgFirstShotMs: 8000,
    totalFirstShots: 1,
    rhythm: { rhythmScore: 92.9 },
    firstShotByStance: [{ stance: 'prone', n: 1, firstShot: null }],
    cadence: null,
    optimalPace: null,
    progress: null,
  });
  expect(positionTiming.map((one) => [one.avgMs, one.accuracyAtPosition, one.vsAverage])).toEqual([
    [8000, 100, 6000],
    [2000, 0, 0],
    [2100, 100, 100],
    [1900, 100, -100],
    [2000, 100, 0],
  ]);
});

test('each stance has its own rhythm and its own time to the first shot', () => {
  const { rhythm, rhythmByStance, firstShotByStance, excludedIntervals } = analyze(
    { targets: [[15_000, 3000, 3100], [16_000], [17_000]], stance: 'standing' },
    { targets: [between(2000, 2000, 2100, 1900, 2000, 30_001)] },
  );
  expect(rhythm).toBeNull();
  expect(rhythmByStance).toMatchObject([
    { stance: 'prone', n: 5, excluded: 1, rhythm: { rhythmLevel: 'excellent' } },
    { stance: 'standing', n: 2, excluded: 0, rhythm: null },
  ]);
  expect(excludedIntervals).toBe(1);
  expect(firstShotByStance).toEqual([
    {
      stance: 'standing',
      n: 3,
      excluded: 0,
      firstShot: {
        avgMs: 16_000,
        stdDev: expect.closeTo(816.5, 1),
        fastestMs: 15_000,
        slowestMs: 17_000,
      },
    },
  ]);
});

test.each([
  { ends: [2800, 2900, 2900], change: -133.3, trend: 'accelerating', rate: 100 },
  { ends: [2900, 2900, 2900], change: -100, trend: 'stable', rate: 100 },
  { ends: [3000, 2950, 3400], change: 116.7, trend: 'decelerating', rate: 0 },
])('sessions that end with splits of $ends are $trend', ({ ends, change, trend, rate }) => {
  const { cadence } = analyze(
    ...ends.map((end) => ({ targets: [between(3000, 3000, end, end)] })),
    // Three splits don't count.
    { targets: [between(1000, 1000, 1000)] },
  );
  expect(cadence).toMatchObject({ sessionTrend: trend, accelerationRate: rate });
  expect(cadence!.avgPaceChange).toBeCloseTo(change, 1);
  const ms = ends.reduce((sum, end) => sum + 6000 + 2 * end, 0);
  expect(cadence!.shotsPerMinute).toBeCloseTo((12 / ms) * 60_000, 9);
});

test.each([
  { count: 19, pace: null, told: undefined },
  { count: 20, pace: { minMs: 2005, maxMs: 2015, confidence: 'low' }, told: undefined },
  {
    count: 50,
    pace: { minMs: 2012, maxMs: 2037, confidence: 'medium' },
    told: { min: '2.0', max: '2.0', diff: '52' },
  },
  {
    count: 100,
    pace: { minMs: 2025, maxMs: 2075, confidence: 'high' },
    told: { min: '2.0', max: '2.1', diff: '50' },
  },
])('$count splits give the pace $pace', ({ count, pace, told }) => {
  const splits = Array.from({ length: count }, (_, index) => 2000 + index);
  const { optimalPace, insights } = analyze({
    targets: [between(...splits)],
    // The slowest ones; the shot without a split is the first.
    misses: splits.map((_, index) => index + 2).filter((number) => number > count * 0.75 + 1),
  });
  if (pace) {
    expect(optimalPace).toMatchObject({ ...pace, accuracyInRange: 100 });
    expect(optimalPace!.accuracyOutsideRange).toBeLessThan(51);
  } else expect(optimalPace).toBeNull();
  const found = insights.find(({ titleKey }) => titleKey.endsWith('optimalPaceFound'));
  expect(found?.params).toEqual(told);
});

test.each([
  { misses: [5], hits: '0% of the fifth shots', isFound: true },
  { misses: [], hits: 'all fifth shots', isFound: false },
])('a hurried fifth shot with $hits hit is told: $isFound', ({ misses, isFound }) => {
  const { insights } = analyze({ targets: [[9000, 2500, 2400, 2600, 2250]], misses });
  const found = insights.find(({ titleKey }) => titleKey.endsWith('fifthShotRushing'));
  expect(Boolean(found)).toBe(isFound);
  if (found) expect(found.params).toEqual({ faster: '250', accuracy: '0' });
});

test('insights are numbered in their order', () => {
  const targets = [between(3000, 3000, 2800, 2800)];
  const { insights } = analyze(
    ...Array.from({ length: 3 }, () => ({ targets })),
    ...Array.from({ length: 3 }, () => ({ targets, stance: 'standing' as const })),
  );
  expect(insights.map(({ id, titleKey, params }) => [id, titleKey, params])).toEqual([
    [
      'timing-0',
      'shootingTiming.insights.excellentRhythm',
      { stance: 'prone', n: 12, score: '93' },
    ],
    [
      'timing-1',
      'shootingTiming.insights.excellentRhythm',
      { stance: 'standing', n: 12, score: '93' },
    ],
    ['timing-2', 'shootingTiming.insights.rushing', { change: '200' }],
  ]);
});

const steady = [9000, 2000, 2000, 2000, 2100];
const faster = [9000, 1800, 1800, 1800, 1890];
const uneven = [9000, 1500, 2500, 1500, 2500];
const slow = [9600, 2100, 2100, 2100, 2205];

test.each([
  { change: 'none', before: steady, after: steady, trend: 'stable', told: [] },
  // The rhythm is the same: only the splits are shorter.
  { change: 'shorter splits', before: steady, after: faster, trend: 'improving', told: [] },
  {
    change: 'a steadier rhythm',
    before: uneven,
    after: steady,
    trend: 'improving',
    told: ['timingImproving'],
  },
  {
    change: 'a worse rhythm',
    before: steady,
    after: uneven,
    trend: 'declining',
    told: ['timingDeclining'],
  },
  {
    change: 'slower shots',
    before: steady,
    after: slow,
    trend: 'declining',
    told: ['firstShotSlower'],
  },
])('$change between two months is $trend and told as $told', ({ before, after, trend, told }) => {
  const month = (targets: number[][], dates: string[]) => dates.map((date) => ({ targets, date }));
  const { progress, insights } = analyze(
    ...month([before], ['2026-02-05', '2026-02-10', '2026-02-20']),
    ...month([after], ['2026-03-05', '2026-03-12', '2026-03-31']),
  );
  expect(progress!.trend).toBe(trend);
  const keys = insights.map(({ titleKey }) => titleKey.replace('shootingTiming.insights.', ''));
  expect(keys.filter((key) => /^timing|^firstShot/.test(key))).toEqual(told);
});

test('without an earlier month nothing has changed', () => {
  const dates = ['2026-03-01', '2026-03-05', '2026-03-12', '2026-03-30', '2026-01-01'];
  const { progress } = analyze(...dates.map((date) => ({ targets: [steady], date })));
  expect(progress).toMatchObject({
    avgSplitChange: 0,
    consistencyChange: 0,
    firstShotChange: 0,
    trend: 'stable',
  });
  expect(progress!.weeklyData.map(({ week, sessions }) => [week, sessions])).toEqual([
    ['W1', 1],
    ['W2', 1],
    ['W3', 0],
    ['W4', 1],
  ]);
});

inTimeZones(() => {
  test('the shooting of this morning is in the last week', () => {
    const early = new Date(2026, 2, 31, 7, 30);
    const dates = ['2026-03-31', '2026-03-31', '2026-03-30', '2026-03-20', '2026-04-01'];
    const { sessions, shots } = makeTimedShooting(
      dates.map((date) => ({ targets: [steady], date })),
    );
    const { progress } = analyzeShootingTiming(sessions, shots, early);
    expect(progress!.weeklyData.at(-1)).toMatchObject({ week: 'W4', sessions: 3 });
  });
});
