import { shortDateLabel, timeX } from './chartDays';

test.each([
  { day: '2026-03-01', x: 0 },
  { day: '2026-02-26', x: 0 },
  { day: '2026-03-05', x: 40 },
  // The day that the text names, wherever the device is.
  { day: '2026-03-05T23:30:00Z', x: 40 },
  { day: '2026-03-11', x: 100 },
  { day: '2026-04-01', x: 100 },
])('$day stands at $x of ten days', ({ day, x }) => {
  expect(timeX(day, '2026-03-01', '2026-03-11', 100)).toBeCloseTo(x);
});

test('a single day stands in the middle', () => {
  expect(timeX('2026-03-05', '2026-03-01', '2026-03-01', 100)).toBe(50);
  expect(timeX('2026-03-05', '2026-03-02', '2026-03-01', 100)).toBe(50);
});

test('an instant is labelled with its day', () => {
  expect(shortDateLabel('2026-03-05T23:30:00Z')).toBe('Mar 5');
});
