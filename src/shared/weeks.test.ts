import { inTimeZones } from '@/testing/inTimeZones';
import { parseDate } from './days';
import {
  getDateForDayInWeek,
  getDayIndexInWeek,
  getOrderedDayNames,
  getWeekBoundaries,
  getWeekBoundariesByOffset,
  getWeekNumber,
  isDateInWeek,
  snapToWeekStart,
} from './weeks';

inTimeZones(() => {
  test.each([
    { day: '2025-01-15', setting: 'monday', startDate: '2025-01-13', endDate: '2025-01-19' },
    { day: '2025-01-15', setting: 'sunday', startDate: '2025-01-12', endDate: '2025-01-18' },
    { day: '2025-01-15', setting: 'saturday', startDate: '2025-01-11', endDate: '2025-01-17' },
    { day: '2025-01-15', setting: 'tuesday', startDate: '2025-01-13', endDate: '2025-01-19' },
    { day: '2025-01-15', setting: undefined, startDate: '2025-01-13', endDate: '2025-01-19' },
    { day: '2025-01-19', setting: 'monday', startDate: '2025-01-13', endDate: '2025-01-19' },
    { day: '2025-01-19', setting: 'sunday', startDate: '2025-01-19', endDate: '2025-01-25' },
    { day: '2024-12-31', setting: 'monday', startDate: '2024-12-30', endDate: '2025-01-05' },
    // Weeks in which the clocks change, in Europe and in America.
    { day: '2025-03-30', setting: 'monday', startDate: '2025-03-24', endDate: '2025-03-30' },
    { day: '2025-03-09', setting: 'sunday', startDate: '2025-03-09', endDate: '2025-03-15' },
  ])('the week of $day from $setting is $startDate to $endDate', (sample) => {
    const { day, setting, startDate, endDate } = sample;
    expect(getWeekBoundaries(parseDate(`${day}T00:00:00`), setting)).toEqual({
      startDate,
      endDate,
    });
    expect(snapToWeekStart(day, setting)).toBe(startDate);
    const index = getDayIndexInWeek(parseDate(day), setting);
    expect(getDateForDayInWeek(startDate, index)).toBe(day);
  });

  test.each([
    ['2021-01-03', 53],
    ['2021-01-04', 1],
    ['2024-12-30', 1],
    ['2026-06-15', 25],
    ['2021-06-17', 24],
  ])('%s is in week %d', (day, week) => {
    expect(getWeekNumber(parseDate(`${day}T00:00:00`))).toBe(week);
    expect(getWeekNumber(parseDate(`${day}T23:59:59`))).toBe(week);
  });

  test.each(['2025-03-31T00:00:00', '2025-04-06T23:59:59'])('weeks counted from %s', (now) => {
    const startOf = (weeks: number) =>
      getWeekBoundariesByOffset(weeks, 'monday', parseDate(now)).startDate;
    expect([-1, 0, 1].map(startOf)).toEqual(['2025-03-24', '2025-03-31', '2025-04-07']);
  });
});

test('a week holds both its bounds', () => {
  const days = ['2025-01-12', '2025-01-13', '2025-01-19', '2025-01-20'];
  expect(days.map((day) => isDateInWeek(day, '2025-01-13', '2025-01-19'))).toEqual([
    false,
    true,
    true,
    false,
  ]);
});

test('the names of the days begin where the week does', () => {
  expect(getOrderedDayNames('saturday').join()).toBe('Sat,Sun,Mon,Tue,Wed,Thu,Fri');
  expect(getOrderedDayNames('sunday', false)[0]).toBe('Sunday');
});
