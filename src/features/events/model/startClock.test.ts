import {
  formatStartClock,
  parseStartClock,
  parseTypedClock,
  startClockFromPicker,
} from './startClock';

test.each([
  { text: ' 08:15 ', clock: { hours: 8, minutes: 15, seconds: 0 } },
  { text: '7:05:09', clock: { hours: 7, minutes: 5, seconds: 9 } },
  { text: '23:59:59', clock: { hours: 23, minutes: 59, seconds: 59 } },
  ...['24:00', '12:60', '12:30:60', '123:00', '12:3', '12.30', '', null].map((text) => ({
    text,
    clock: null,
  })),
])('the start time "$text" reads as $clock', ({ text, clock }) => {
  expect(parseStartClock(text)).toEqual(clock);
});

test('a start at half a minute can be typed, with any key between the numbers or with none', () => {
  const half = { hours: 10, minutes: 5, seconds: 30 };
  for (const text of ['10:05:30', '10.05.30', ' 10 05 30 ', '100530']) {
    expect(parseTypedClock(text)).toEqual(half);
  }
  expect(parseTypedClock('1005')).toEqual({ ...half, seconds: 0 });
  for (const text of ['10', '10053', '2505']) expect(parseTypedClock(text)).toBeNull();
});

test.each([
  ['9:05', '09:05'],
  ['09:05:00', '09:05'],
  ['9:05:07', '09:05:07'],
  ['24:00', '24:00'],
  [null, ''],
])('the start time "%s" shows as "%s"', (text, shown) => {
  expect(formatStartClock(text)).toBe(shown);
});

test.each([
  ['10:30:15', '10:30:15'],
  ['10:31:15', '10:30:00'],
  [null, '10:30:00'],
])('after "%s" the picked 10:30 is %s', (previous, clock) => {
  expect(startClockFromPicker(new Date(2026, 0, 10, 10, 30, 44), previous)).toBe(clock);
});
