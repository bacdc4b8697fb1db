import { inTimeZones } from '@/testing/inTimeZones';
import {
  getStatsDateRange,
  isInPreviousStatsWindow,
  isInStatsWindow,
  type StatsPeriod,
} from './statsPeriod';

inTimeZones(() => {
  test.each<[today: string, StatsPeriod, start: string, prevEnd: string, prevStart: string]>([
    ['2025-03-31', '1month', '2025-03-03', '2025-03-02', '2025-02-02'],
    ['2024-03-31', '1month', '2024-03-02', '2024-03-01', '2024-02-01'],
    ['2025-05-31', '1month', '2025-05-01', '2025-04-30', '2025-03-30'],
    ['2025-01-15', '3months', '2024-10-15', '2024-10-14', '2024-07-14'],
    ['2025-03-31', '6months', '2024-10-01', '2024-09-30', '2024-03-30'],
    ['2024-02-29', '1year', '2023-03-01', '2023-02-28', '2022-02-28'],
    ['2025-03-31', '3years', '2022-03-31', '2022-03-30', '2019-03-30'],
    ['2000-01-11', 'all', '2000-01-01', '1999-12-31', '1999-12-21'],
  ])(
    'on %s, %s begins on %s; before it, %s back to %s',
    (today, period, start, prevEnd, prevStart) => {
      expect(getStatsDateRange(period, undefined, today)).toEqual({
        start,
        end: today,
        prevStart,
        prevEnd,
      });
    },
  );
});

test('everything may begin with the first shooting', () => {
  expect(getStatsDateRange('all', '2025-03-01', '2025-03-31')).toEqual({
    start: '2025-03-01',
    end: '2025-03-31',
    prevStart: '2025-01-29',
    prevEnd: '2025-02-28',
  });
});

test.each([
  { day: '2025-04-02', window: 'current' },
  { day: '2025-03-03', window: 'current' },
  { day: '2025-03-02', window: 'previous' },
  { day: '2025-02-02', window: 'previous' },
  { day: '2025-02-01', window: 'none' },
  { day: '', window: 'none' },
  { day: null, window: 'none' },
])('a shooting of $day counts for the window: $window', ({ day, window }) => {
  const range = getStatsDateRange('1month', undefined, '2025-03-31');
  expect(isInStatsWindow(day, range)).toBe(window === 'current');
  expect(isInPreviousStatsWindow(day, range)).toBe(window === 'previous');
});
