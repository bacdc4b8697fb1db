import { makeFitnessMetric } from '@/testing/factories';
import { inTimeZones } from '@/testing/inTimeZones';
import type { MetricType } from '../model/fitnessMetric';
import { metricPoints, rollingAverages } from './metricPoints';

inTimeZones(() => {
  const measured = (metric_type: MetricType, localTime: string, value: number) =>
    makeFitnessMetric({ metric_type, value, measured_at: new Date(localTime).toISOString() });
  const pointsOf = (type: MetricType, ...metrics: ReturnType<typeof measured>[]) =>
    metricPoints(metrics, type, '2026-03-04', '2026-03-05').map(({ day, value }) => [day, value]);

  test('the window is whole days, with what an import stamped at noon of its last one', () => {
    expect(
      pointsOf(
        'resting_hr',
        measured('resting_hr', '2026-03-05T12:00', 50),
        measured('hrv', '2026-03-05T12:00', 80),
        measured('resting_hr', '2026-03-06T00:00', 1),
        measured('resting_hr', '2026-03-04T00:00', 47),
        measured('resting_hr', '2026-03-03T23:59', 1),
      ),
    ).toEqual([
      ['2026-03-04', 47],
      ['2026-03-05', 50],
    ]);
  });

  test('a local day has its last weight', () => {
    expect(
      pointsOf(
        'weight',
        measured('weight', '2026-03-05T21:00', 64.8),
        measured('weight', '2026-03-05T00:10', 64.2),
        measured('weight', '2026-03-04T23:50', 64.5),
      ),
    ).toEqual([
      ['2026-03-04', 64.5],
      ['2026-03-05', 64.8],
    ]);
  });

  test('other values of a day become their mean, and what cannot be read is left out', () => {
    expect(
      pointsOf(
        'hrv',
        measured('hrv', '2026-03-05T05:00', 40),
        measured('hrv', '2026-03-05T23:00', 61),
        { ...measured('hrv', '2026-03-05T12:00', 99), measured_at: 'yesterday' },
        measured('hrv', '2026-03-05T12:00', Number.NaN),
      ),
    ).toEqual([['2026-03-05', 50.5]]);
  });
});

test('an average needs all of its values, and more than one', () => {
  expect(rollingAverages([1, 2, 6, 4], 3)).toEqual([null, null, 3, 4]);
  expect(rollingAverages([1, 2], 0)).toEqual([null, null]);
});
