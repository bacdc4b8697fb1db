import type { StartListRow } from './startList';
import { withTimesOfDay } from './timesOfDay';

const rowsOf = (printed: readonly string[]) =>
  printed.map((printed_start) => ({ start_time: 'as read', printed_start }) as StartListRow);

const every = (step: number, count: number, first = step) =>
  Array.from({ length: count }, (_, index) => first + step * index).map(
    (seconds) => `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`,
  );

test.each([
  { list: 'half minutes', printed: every(30, 60), last: '10:30:00' },
  { list: 'a second page', printed: every(30, 20, 930), last: '10:25:00' },
  { list: 'hours, too', printed: ['0:00:00', '0:59:30', '1:00:30'], last: '11:00:30' },
  { list: 'a pursuit', printed: ['0:00', '+0:13', '+1:02', '+7:30'], last: '10:07:30' },
])('$list from zero are no times of day until that is known', ({ printed, last }) => {
  const rows = rowsOf(printed);
  expect(new Set(withTimesOfDay(rows, null).map((row) => row.start_time))).toEqual(new Set([null]));
  const zero = { hours: 10, minutes: 0, seconds: 0 };
  expect(withTimesOfDay(rows, zero).at(-1)!.start_time).toBe(last);
});

test.each([
  [['9:30:00', '9:30:30', '9:31:00']],
  [['10:00', '10:01', '10:02', '14:00', '14:01']],
  [['23:59:00', '23:59:30', '00:00:00', '00:00:30', '00:01:00']],
  // One was misread.
  [['10:00:00', '10:00:30', '1:01:00', '10:01:30', '10:02:00', '10:02:30']],
  [[]],
])('%j are times of day', (printed) => {
  const rows = rowsOf(printed);
  expect(withTimesOfDay(rows, null)).toBe(rows);
});

test('after midnight 24:00:30 is half a minute past it', () => {
  const rows = rowsOf(['23:59:30', '23:59:59', '24:00:30', '24:01']);
  expect(withTimesOfDay(rows, null).map(({ start_time }) => start_time)).toEqual([
    ...['as read', 'as read', '00:00:30', '00:01:00'],
  ]);
});
