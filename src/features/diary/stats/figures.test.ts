import { formatStatsDistance } from './figures';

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
