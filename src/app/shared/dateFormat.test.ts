import { i18n } from '@/i18n';
import {
  formatClock,
  formatDate,
  formatDateTime,
  formatRelativeDate,
  formatRelativeTime,
  formatTime,
  formatWeekRange,
  isFuture,
  isPast,
  isToday,
} from './dateFormat';
import { inTimeZones } from './inTimeZones';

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

inTimeZones(() => {
  test('a date is written in the time zone of the moment', async () => {
    await i18n.changeLanguage('de');
    const lateInTheEvening = new Date(2025, 2, 9, 23, 45);
    expect(formatClock(lateInTheEvening)).toBe('23:45');
    expect(formatDate(lateInTheEvening)).toBe('9. März 2025');
  });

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
    expect([isPast, isToday, isFuture].filter((test) => test(day, now))).toEqual([holds]);
  });
});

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

test('stored times lose their seconds', () => {
  expect([formatTime('07:05:00'), formatTime(''), formatTime(null)]).toEqual(['07:05', '', '']);
  expect(formatDateTime('2025-03-09', '07:05:00')).toBe('Mar 9, 2025 07:05');
  expect(formatDateTime('2025-03-09', '')).toBe('Mar 9, 2025');
});
