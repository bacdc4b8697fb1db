import { inTimeZones } from '@/testing/inTimeZones';
import { isMinor } from './ageOfConsent';

inTimeZones(() => {
  test.each([
    { birth: '2010-02-14', today: [2026, 1, 13], minor: true },
    { birth: '2010-02-14', today: [2026, 1, 14], minor: false },
    { birth: '2008-02-29', today: [2024, 1, 28], minor: true },
    { birth: '2008-02-29', today: [2024, 1, 29], minor: false },
    { birth: '2011-01-01', today: [2026, 11, 31], minor: true },
  ])('born on $birth, on $today a minor: $minor', ({ birth, today, minor }) => {
    const [year, month, day] = today as [number, number, number];
    expect(isMinor(birth, new Date(year, month, day, 0, 30))).toBe(minor);
    expect(isMinor(birth, new Date(year, month, day, 23, 30))).toBe(minor);
  });
});
