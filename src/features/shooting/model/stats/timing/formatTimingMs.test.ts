import { formatTimingMs } from './formatTimingMs';

test.each([
  [0, '0ms'],
  [850, '850ms'],
  [999.4, '999ms'],
  [999.5, '1,000ms'],
  [1000, '1.0s'],
  [1234, '1.2s'],
  [1250, '1.3s'],
  [59_950, '60.0s'],
  [60_000, '1:00.0'],
  [65_000, '1:05.0'],
  [125_400, '2:05.4'],
  [179_960, '3:00.0'],
  [600_000, '10:00.0'],
])('%d ms is written %s', (milliseconds, text) => {
  expect(formatTimingMs(milliseconds)).toBe(text);
});
