import { minutesToParts, parseDuration, partsToMinutes } from './duration';

test.each([
  ['45', 45],
  ['1.25', 1.25],
  ['1:30', 1.5],
  ['0:45', 0.75],
  ['1:30:00', 90],
  ['1,5h', 90],
  ['1h30m', 90],
  [' 1H 30m ', 90],
  ['2h15m30s', 135.5],
  ['45 min', 45],
  ['30s', 0.5],
  ['2 hours', 120],
  ['0', null],
  ['0:00', null],
  ['', null],
  [null, null],
  ['90 mins', null],
  ['1hr', null],
  ['1h30', null],
  ['1.5m', null],
  ['1:60', null],
  ['-5', null],
  ['abc', null],
])('%p is read as %p minutes', (text, minutes) => {
  expect(parseDuration(text)).toBe(minutes);
});

test('the wheel turns minutes into two numbers and back', () => {
  expect(minutesToParts(0.999)).toEqual({ minutes: 1, seconds: 0 });
  expect(minutesToParts(Number.NaN)).toEqual({ minutes: 0, seconds: 0 });
  expect(partsToMinutes(1, 30)).toBe(1.5);
  expect(partsToMinutes(0, 1)).toBe(0.02);
  expect(partsToMinutes(0, 0)).toBeNull();
  expect(partsToMinutes(Number.NaN, -5)).toBeNull();
});
