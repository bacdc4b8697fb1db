/*
 * Runs `countOnce` on records that lie beside, within or across each other, from one app or two,
 * and compares the sums.
 */
import { countOnce } from './countOnce';

const counted = (app: string, start: number, end: number, value: number) => ({
  app,
  start,
  end,
  value,
});
const hours = [counted('watch', 8, 9, 1000), counted('watch', 9, 10, 2000)];

// The day of 300 loses to its hours, 3000. The record from 9.9 to 11 ends after the hour before
// it, so it counts in full: 3000 + 500.
test.each([
  { what: 'nothing', records: [], sum: 0 },
  { what: 'hours beside each other', records: hours, sum: 3000 },
  { what: 'two apps', records: [...hours, counted('phone', 8, 10, 2500)], sum: 3000 },
  { what: 'hours written twice', records: [...hours, ...hours], sum: 3000 },
  { what: 'hours and their day', records: [...hours, counted('watch', 0, 24, 3100)], sum: 3100 },
  { what: 'a day that missed them', records: [...hours, counted('watch', 0, 24, 300)], sum: 3000 },
  {
    what: 'hours that overlap a little',
    records: [...hours, counted('watch', 9.9, 11, 500)],
    sum: 3500,
  },
])('$what count once', ({ records, sum }) => {
  expect(countOnce(records)).toBe(sum);
});
