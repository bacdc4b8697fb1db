import { formatStatsDistance, formatStatsPace } from './figures';
import { periodChange } from './periodChange';

test.each([
  [0, '0'],
  [0.04, '0.0'],
  [0.25, '0.3'],
  [99.96, '100.0'],
  [100.4, '100'],
  [250.5, '251'],
])('%s kilometres read %s', (kilometres, text) => {
  expect(formatStatsDistance(kilometres)).toBe(text);
});

test.each([
  [null, '-'],
  [0, '-'],
  [5.5, '5:30'],
  [4.995, '5:00'],
  [12.1, '12:06'],
])('%s minutes for a kilometre read %s', (pace, text) => {
  expect(formatStatsPace(pace)).toBe(text);
});

test.each([
  [0, 0, null],
  [5, 0, null],
  [0, 5, { isPositive: false, text: null }],
  [254, 10, { isPositive: true, text: '×25' }],
  [99.9, 10, { isPositive: true, text: '+899%' }],
  [10, 10, { isPositive: true, text: '+0%' }],
  [99.6, 100, { isPositive: false, text: '-0%' }],
])('%s after %s', (current, previous, change) => {
  expect(periodChange(current, previous)).toEqual(change);
});
