import { calculateStatistics } from '@/features/health/model/cycleAnalysis';
import { makeBbtReading, makeFemaleCycle } from '@/testing/factories';
import { bbtDays } from './bbtDays';

const cycle = makeFemaleCycle({ start_date: '2026-03-01', period_length: 3 });
const readings = [
  makeBbtReading({ date: '2026-03-02', temperature: 36.4 }),
  makeBbtReading({ date: '2026-03-04', temperature: 36.5 }),
];

test.each([
  { today: '2026-02-27', days: [] },
  { today: '2026-03-01', days: ['1 menstrual -'] },
  {
    today: '2026-03-05',
    days: [
      '1 menstrual -',
      '2 menstrual 36.4',
      '3 menstrual -',
      '4 follicular 36.5',
      '5 follicular -',
    ],
  },
])('on $today a cycle from 1 March has the days $days', ({ today, days }) => {
  const drawn = bbtDays(cycle, readings, calculateStatistics([]), new Date(`${today}T08:00`));
  expect(
    drawn.map(({ cycleDay, phase, temperature }) => `${cycleDay} ${phase} ${temperature ?? '-'}`),
  ).toEqual(days);
});

test('a cycle that was never followed by another one ends a week after it should have', () => {
  const drawn = bbtDays(cycle, readings, calculateStatistics([]), new Date('2026-04-09T08:00'));
  expect(drawn.at(-1)).toMatchObject({ date: '2026-04-04', cycleDay: 35, phase: 'luteal' });
});
