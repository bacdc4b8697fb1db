/*
 * Checks the four ends of a range for each kind of period, in several time zones. The days sit at
 * month ends, leap days and clock changes, where calendar sums slip most easily.
 */
import { inTimeZones } from '@/testing/inTimeZones';
import { getPeriodDateRange, type StatsPeriod } from './statsPeriod';

inTimeZones(() => {
  // Three months before 31 May would be 31 February, which runs on to 3 March. For "month" the
  // 31st is held at 28 February instead.
  test.each<[StatsPeriod, string, string, string, string]>([
    ['last7days', '2025-03-30', '2025-03-24', '2025-03-17', '2025-03-23'],
    ['last30days', '2025-11-03', '2025-10-05', '2025-09-05', '2025-10-04'],
    ['3months', '2025-03-10', '2024-12-10', '2024-09-09', '2024-12-09'],
    ['3months', '2025-05-31', '2025-03-03', '2024-12-02', '2025-03-02'],
    ['6months', '2025-03-31', '2024-10-01', '2024-03-30', '2024-09-30'],
    ['year', '2025-03-10', '2024-03-10', '2023-03-09', '2024-03-09'],
    ['year', '2024-02-29', '2023-03-01', '2022-02-28', '2023-02-28'],
    ['month', '2025-03-31', '2025-03-01', '2025-02-01', '2025-02-28'],
    ['month', '2025-01-15', '2025-01-01', '2024-12-01', '2024-12-15'],
    ['thisYear', '2024-02-29', '2024-01-01', '2023-01-01', '2023-03-01'],
  ])('%s on %s begins on %s, after %s to %s', (period, today, start, prevStart, prevEnd) => {
    const range = getPeriodDateRange(period, today);
    expect(range).toEqual({ start, end: today, prevStart, prevEnd });
  });
});
