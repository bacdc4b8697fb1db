import { inTimeZones } from '@/testing/inTimeZones';
import {
  calculateMaxHR,
  calculateZoneThresholdsFromMaxHR,
  getEffectiveMaxHR,
  getPersonalizedDefaultSettings,
  hrToZone,
} from './heartRateLimits';
import { calculateZoneDistribution, hasMeasuredHRSamples } from './heartRateSamples';
import { rpeToZone } from './heartRateZones';

inTimeZones(() => {
  test.each([
    { born: '2006-03-31', max: 195 },
    { born: '2006-03-30', max: 194 },
    { born: '1991-01-01', max: 184 },
    { born: '2021-03-30', max: 205 },
    { born: '2021-03-31', max: null },
    { born: '1906-03-30', max: 124 },
    { born: '1905-03-30', max: null },
    { born: 'in spring', max: null },
    { born: null, max: null },
  ])('half past midnight on 30 March 2026, someone born on $born reaches $max', (given) => {
    expect(calculateMaxHR(given.born, new Date(2026, 2, 30, 0, 30))).toBe(given.max);
  });
});

test.each([
  { max: 194, limits: [116, 136, 155, 175] },
  { max: 184, limits: [110, 129, 147, 166] },
  { max: 165, limits: [99, 116, 132, 149] },
])('the zones of a maximum of $max end at $limits', ({ max, limits }) => {
  expect(Object.values(calculateZoneThresholdsFromMaxHR(max))).toEqual(limits);
});

test('only a maximum that somebody entered or measured replaces the predicted one', () => {
  const settings = { ...getPersonalizedDefaultSettings(null), manual_max_hr: 190 };
  expect(getEffectiveMaxHR(null, settings)).toBe(200);
  expect(getEffectiveMaxHR(null, { ...settings, max_hr_source: 'measured' })).toBe(190);
});

test('a limit belongs to its own zone', () => {
  expect([120, 121, 180, 181].map((hr) => hrToZone(hr, null))).toEqual([1, 2, 4, 5]);
  expect([0, 2, 2.5, 8, 11].map(rpeToZone)).toEqual([1, 1, 2, 4, 5]);
});

test.each([
  { seconds: [0, 60, 400], minutes: 1 },
  { seconds: [300, 0], minutes: 5 },
  { seconds: [0], minutes: 0 },
])('samples after $seconds seconds tell of $minutes minutes', ({ seconds, minutes }) => {
  const samples = seconds.map((second) => ({ timestamp: new Date(second * 1000), hr: 150 }));
  const { byDuration, totalMinutes } = calculateZoneDistribution(samples, null);
  expect([byDuration[3], totalMinutes]).toEqual([minutes, minutes]);
});

test('samples that no heart gives don’t make a workout measured', () => {
  const samples = [29.9, 30, 220, 220.5, Number.NaN].map((hr) => ({ timestamp: new Date(), hr }));
  const lengths = [4.9, 5, null];
  expect(lengths.map((minutes) => hasMeasuredHRSamples(samples, minutes))).toEqual([
    true,
    false,
    false,
  ]);
});
