/*
 * Checks the calendar arithmetic in several time zones, mostly around the days when clocks change,
 * where a day has 23 or 25 hours and counting in milliseconds would miss. Texts without a zone are
 * read as local time, so the same expected days hold in every zone; only instants that end in Z
 * need their own row for each.
 */
import { inTimeZones } from '@/testing/inTimeZones';
import {
  addDays,
  daysBetween,
  lastNDayKeys,
  parseDate,
  plannedSessionDate,
  toDateString,
} from './days';

/**
 * The days of the three instants below. 07:00 UTC is still 23:00 of the day before in Los Angeles,
 * and 11:00 UTC is already 01:00 of the next day in Kiritimati.
 */
const localDays: Record<string, string[]> = {
  'America/Los_Angeles': ['2024-02-04', '2024-02-05', '2024-02-05'],
  'Europe/Prague': ['2024-02-05', '2024-02-05', '2024-02-06'],
  'Pacific/Kiritimati': ['2024-02-05', '2024-02-06', '2024-02-06'],
};

// The clocks go forward on 10 March 2024 in Los Angeles and on 31 March in Prague.
inTimeZones((zone) => {
  test('an instant lies on its local day', () => {
    const instants = ['2024-02-05T07:00:00Z', '2024-02-05T11:00:00Z', '2024-02-05T23:30:00Z'];
    expect(instants.map(toDateString)).toEqual(localDays[zone]);
  });

  test.each([
    ['2024-02-05', '2024-02-05', 12],
    ['2024-03-31', '2024-03-31', 12],
    ['2024-02-05T23:30:00', '2024-02-05', 23],
    ['2024-02-05T00:00:00', '2024-02-05', 0],
  ])('%s is read as %s, %d h', (text, day, hour) => {
    const date = parseDate(text);
    expect([toDateString(date), date.getHours()]).toEqual([day, hour]);
  });

  // On 31 March Prague's day has 23 hours: 24 hours after 23:30 on the 30th it would be 00:30 on 1
  // April.
  test.each([
    ['2024-01-31T08:00:00', 1, '2024-02-01'],
    ['2024-03-01T08:00:00', -1, '2024-02-29'],
    ['2024-03-30T23:30:00', 1, '2024-03-31'],
    ['2024-04-01T00:30:00', -1, '2024-03-31'],
    ['2024-03-11T00:30:00', -1, '2024-03-10'],
  ])('%s moved by %d days is on %s at the same time of day', (from, n, day) => {
    const date = parseDate(from);
    const moved = addDays(date, n);
    expect([toDateString(moved), moved.getHours()]).toEqual([day, date.getHours()]);
    // `addDays` must leave the date it was given as it was.
    expect(date).toEqual(parseDate(from));
  });

  // In Los Angeles only 24 hours lie between 9 March 23:30 and 11 March 00:30, but they are two
  // calendar days apart.
  test.each([
    ['2024-03-30', '2024-03-31', 1],
    ['2024-03-09T23:30:00', '2024-03-11T00:30:00', 2],
    ['2024-10-26T00:30:00', '2024-10-28T23:30:00', 2],
    ['2024-01-10', '2024-01-10', 0],
    ['2024-01-10', '2024-01-08', -2],
  ])('from %s to %s it is %d days', (first, second, days) => {
    expect(daysBetween(first, parseDate(second))).toBe(days);
    expect(daysBetween(first, second, true)).toBe(days + 1);
  });

  test('the last days come oldest first, whatever the clocks do', () => {
    const end = parseDate('2024-04-01T00:30:00');
    expect(lastNDayKeys(3, end)).toEqual(['2024-03-30', '2024-03-31', '2024-04-01']);
    expect(lastNDayKeys(0, end)).toEqual([]);
    expect(lastNDayKeys(-2, end)).toEqual([]);
  });

  // 3 January 2024 is a Wednesday, so Monday of week 1 is (1 - 3) mod 7 = 5 days ahead, on the
  // 8th. Weekdays outside 1 to 7 wrap round: 0 is Sunday and 8 is Monday.
  test.each([
    { start: '2024-01-03', week: 1, weekday: 3, day: '2024-01-03' },
    { start: '2024-01-03', week: 1, weekday: 1, day: '2024-01-08' },
    { start: '2024-01-03', week: 1, weekday: 7, day: '2024-01-07' },
    { start: '2024-01-03', week: 2, weekday: 3, day: '2024-01-10' },
    { start: '2024-01-03', week: 1, weekday: 0, day: '2024-01-07' },
    { start: '2024-01-07', week: 1, weekday: 8, day: '2024-01-08' },
    { start: '2024-03-04', week: 5, weekday: 1, day: '2024-04-01' },
  ])('weekday $weekday of week $week of a plan from $start is $day', (session) => {
    expect(plannedSessionDate(session.start, session.week, session.weekday)).toBe(session.day);
  });
});

// '2024-13-45' has the form of a day key but names no day, so it falls back to now like the
// others.
test.each([undefined, null, '', 0, 'yesterday', '2024-13-45', new Date('?')])(
  '%p stands for now',
  (value) => {
    const now = new Date('2024-02-05T10:20:30Z');
    expect(parseDate(value, now)).toEqual(now);
    expect(Math.abs(parseDate(value).getTime() - Date.now())).toBeLessThan(1000);
  },
);
