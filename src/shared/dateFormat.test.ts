/*
 * Checks how dates and times are written: by language, by the region of the device, and relative
 * to a given moment. The tests share one `i18n`, so English is set again before each of them.
 * Those that depend on local time run inside `inTimeZones`, and relative texts get a fixed `now`
 * so that the day of the run doesn't matter.
 */
import { i18n } from '@/i18n';
import { inTimeZones } from '@/testing/inTimeZones';
import {
  formatClock,
  formatDate,
  formatDateTime,
  formatRelativeDate,
  formatRelativeTime,
  formatTime,
  formatTimeOfDay,
  formatWeekRange,
  isFuture,
  isPast,
  isToday,
} from './dateFormat';

beforeEach(() => i18n.changeLanguage('en'));

test.each([
  ['en', 'Mar 9, 2025', 'Mar 3 - Mar 9'],
  ['de', '9. März 2025', '3. März - 9. März'],
  ['cs', '9. 3. 2025', '3. 3. - 9. 3.'],
])('dates follow the language: %s', async (language, date, range) => {
  await i18n.changeLanguage(language);
  expect(formatDate('2025-03-09')).toBe(date);
  expect(formatWeekRange('2025-03-03', '2025-03-09')).toBe(range);
});

// The region decides, not the language: with 'de-AT' first, English is written day first with 24
// hours, although 'en-US' follows.
test.each([
  { languages: ['en-US'], written: ['Mar 4, 2025', '3/4/2025', '07:05 AM'] },
  { languages: ['en-GB'], written: ['4 Mar 2025', '04/03/2025', '07:05'] },
  { languages: ['de-AT', 'en-US'], written: ['4 Mar 2025', '04/03/2025', '07:05'] },
  { languages: ['cs'], written: ['4 Mar 2025', '04/03/2025', '07:05'] },
])('English on a device that speaks $languages', async ({ languages, written }) => {
  jest.spyOn(navigator, 'languages', 'get').mockReturnValue(languages);
  // `dateFormat` keeps the English locale and its formatters once made, so each device needs a
  // freshly loaded module.
  await jest.isolateModulesAsync(async () => {
    const format = await import('./dateFormat');
    const day = '2025-03-04';
    const time = format.formatTimeOfDay('07:05:00');
    expect([format.formatDate(day), format.formatDateDigits(day), time]).toEqual(written);
  });
});

inTimeZones(() => {
  test('a date is written in the time zone of the moment', async () => {
    await i18n.changeLanguage('de');
    // West of UTC this moment is already 10 March in UTC, so the test fails if the formatter gets
    // the instant without the shift.
    const lateInTheEvening = new Date(2025, 2, 9, 23, 45);
    expect(formatClock(lateInTheEvening)).toBe('23:45');
    expect(formatDate(lateInTheEvening)).toBe('9. März 2025');
  });

  // Calendar days count here: 23:59 is only 31 minutes back and yet "Yesterday". Seven days either
  // way are still counted, the eighth is written as a date, and an empty text stands for now.
  test.each([
    ['2024-04-01', 'Today', isToday],
    ['2024-03-31', 'Yesterday', isPast],
    ['2024-03-31T23:59:00', 'Yesterday', isPast],
    ['2024-04-02', 'Tomorrow', isFuture],
    ['2024-03-30', '2 days ago', isPast],
    ['2024-03-25', '7 days ago', isPast],
    ['2024-03-24', 'Mar 24, 2024', isPast],
    ['2024-04-08', 'in 7 days', isFuture],
    ['2024-04-09', 'Apr 9, 2024', isFuture],
    ['', 'Today', isToday],
  ])('half an hour into 1 April, "%s" is %s', (day, text, holds) => {
    const now = new Date(2024, 3, 1, 0, 30);
    expect(formatRelativeDate(day, now)).toBe(text);
    // Exactly one of the three may hold for a day.
    expect([isPast, isToday, isFuture].filter((test) => test(day, now))).toEqual([holds]);
  });
});

// Here the time gone counts, rounded down: 59 seconds are "Just now", and a second short of 48
// hours is still "Yesterday". A time five minutes ahead is "Just now" too. From seven full days
// on, the date is written.
test.each([
  ['2024-05-20T12:05:00Z', 'Just now'],
  ['2024-05-20T11:59:01Z', 'Just now'],
  ['2024-05-20T11:59:00Z', '1 min ago'],
  ['2024-05-20T11:00:01Z', '59 min ago'],
  ['2024-05-20T11:00:00Z', '1 hour ago'],
  ['2024-05-19T12:00:01Z', '23 hours ago'],
  ['2024-05-19T12:00:00Z', 'Yesterday'],
  ['2024-05-18T12:00:01Z', 'Yesterday'],
  ['2024-05-18T12:00:00Z', '2 days ago'],
  ['2024-05-13T12:00:01Z', '6 days ago'],
  ['2024-05-13T12:00:00Z', 'May 13, 2024'],
])('at noon of 20 May, %s was %s', (instant, text) => {
  expect(formatRelativeTime(instant, new Date('2024-05-20T12:00:00Z'))).toBe(text);
});

test.each(['', 'noon'])('a time of day that is no time, "%s", stays', (time) => {
  expect(formatTimeOfDay(time)).toBe(time);
});

test('stored times lose their seconds', () => {
  expect([formatTime('07:05:00'), formatTime(''), formatTime(null)]).toEqual(['07:05', '', '']);
  expect(formatDateTime('2025-03-09', '07:05:00')).toBe('Mar 9, 2025 07:05');
  expect(formatDateTime('2025-03-09', '')).toBe('Mar 9, 2025');
});
