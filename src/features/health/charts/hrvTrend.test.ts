import { hrvTrend } from './hrvTrend';

const trendOf = (...values: number[]) =>
  hrvTrend(values.map((value, index) => ({ day: `2026-03-0${index + 1}`, value })));

test.each([
  { values: [50, 90], trend: 'stable' },
  { values: [59, 60, 61, 62, 63, 64], trend: 'stable' },
  { values: [59, 60, 61, 62, 63, 65], trend: 'improving' },
  { values: [59, 60, 61, 56, 57, 58], trend: 'stable' },
  { values: [59, 60, 61, 56, 57, 57], trend: 'declining' },
])('$values: $trend', ({ values, trend }) => {
  expect(trendOf(...values)).toMatchObject({ trend });
});

test('a single morning is its own baseline', () => {
  expect(trendOf(50.5)).toEqual({
    values: [51],
    averages: [null],
    min: 51,
    max: 51,
    baseline: 51,
    trend: 'stable',
    variability: 'low',
  });
});

test('the baseline is the mean of the last week, and so is each average', () => {
  const { baseline, averages, variability } = trendOf(100, 50, 50, 50, 50, 50, 50, 57);
  expect({ baseline, averages: averages.slice(-3) }).toEqual({
    baseline: 51,
    averages: [null, 57, 51],
  });
  expect(variability).toBe('high');
});
