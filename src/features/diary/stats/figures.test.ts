import { formatStatsDistance, formatStatsPace } from './figures';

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
