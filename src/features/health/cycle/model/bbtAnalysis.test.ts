import { dayAfter } from '@/shared/days';
import { makeBbtReading } from '@/testing/factories';
import { analyzeBbt } from './bbtAnalysis';

const low = [36.4, 36.4, 36.4, 36.4, 36.4, 36.4];

test.each([
  { name: 'two', temperatures: [36.4, 36.6], says: { baseline: null, trend: 'unknown' } },
  { name: 'five', temperatures: low.slice(1), says: { baseline: null, trend: 'stable' } },
  {
    name: 'eight with a rise of two days',
    temperatures: [...low, 36.7, 36.7],
    says: { baseline: 36.4, isElevated: true, ovulationDetected: false, trend: 'rising' },
  },
  {
    name: 'a rise of three days',
    temperatures: [...low, 36.5, 36.7, 36.7, 36.7],
    says: { ovulationDetected: true, ovulationDate: '2026-01-07', trend: 'stable' },
  },
  {
    name: 'a rise that breaks off',
    temperatures: [...low, 36.7, 36.7, 36.4],
    says: { isElevated: false, ovulationDate: null, trend: 'falling' },
  },
])('$name tell $says, in whatever order they come', ({ temperatures, says }) => {
  const readings = temperatures.map((temperature, place) =>
    makeBbtReading({ temperature, date: dayAfter('2026-01-01', place) }),
  );
  const { baseline, ...analysis } = analyzeBbt(readings);
  expect({ ...analysis, baseline: baseline && Math.round(baseline * 10) / 10 }).toMatchObject(says);
  expect(analyzeBbt(readings.toReversed())).toEqual({ baseline, ...analysis });
});
