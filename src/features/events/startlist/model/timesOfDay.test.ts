import type { StartListRow } from './startList';
import { countsFromZero, firstOfEachRace, withTimesOfDay } from './timesOfDay';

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

test.each([
  {
    list: 'the hour now and then',
    printed: ['10:05:00', '05:30', '06:00', '06:30', '11:00:00', '00:30'],
    starts: ['10:05:00', '10:05:30', '10:06:00', '10:06:30', '11:00:00', '11:00:30'],
  },
  {
    list: 'the first start of a pursuit',
    printed: ['13:15:00', '+0:13', '+1:02'],
    starts: ['13:15:00', '13:15:13', '13:16:02'],
  },
  {
    list: 'the first start of each race',
    printed: ['9:30:00', '0:30', '1:00', '10:15:00', '0:30', '1:00'],
    starts: ['09:30:00', '09:30:30', '09:31:00', '10:15:00', '10:15:30', '10:16:00'],
  },
])('$list tells the times of day of the minutes below', ({ printed, starts }) => {
  const rows = rowsOf(printed);
  expect(countsFromZero(rows)).toBe(false);
  expect(withTimesOfDay(rows, null).map(({ start_time }) => start_time)).toEqual(starts);
});

test('each race of a pursuit counts from a time of its own', () => {
  const rows = rowsOf(['0:00', '+0:13', '+1:02', '0:00', '0:00', '+0:21']);
  expect(firstOfEachRace(rows)).toEqual([rows[0], rows[3]]);
  const [women, men] = [10, 11].map((hours) => ({ hours, minutes: 30, seconds: 0 }));
  const starts = (...zeros: Parameters<typeof withTimesOfDay>[1][]) =>
    withTimesOfDay(rows, ...zeros).map(({ start_time }) => start_time);
  const ofWomen = ['10:30:00', '10:30:13', '10:31:02'];
  expect(starts(women!, men!)).toEqual([...ofWomen, '11:30:00', '11:30:00', '11:30:21']);
  expect(starts(women!)).toEqual([...ofWomen, null, null, null]);
});

test('a list by names is one race, wherever its first minute stands', () => {
  const rows = rowsOf(['0:30', '4:00', '2:30', '0:30', '3:00']);
  expect(firstOfEachRace(rows)).toHaveLength(1);
});

test('a time of day stays one among minutes that are in another order', () => {
  const rows = rowsOf(['1:00', '10:00:00', '0:30', '1:30']);
  const zero = { hours: 10, minutes: 0, seconds: 0 };
  expect(withTimesOfDay(rows, zero).map(({ start_time }) => start_time)).toEqual([
    ...['10:01:00', '10:00:00', '10:00:30', '10:01:30'],
  ]);
});

test('after midnight 24:00:30 is half a minute past it', () => {
  const rows = rowsOf(['23:59:30', '23:59:59', '24:00:30', '24:01']);
  expect(withTimesOfDay(rows, null).map(({ start_time }) => start_time)).toEqual([
    ...['as read', 'as read', '00:00:30', '00:01:00'],
  ]);
});
