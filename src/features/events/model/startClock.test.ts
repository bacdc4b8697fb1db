import { parseStartClock } from './startClock';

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
