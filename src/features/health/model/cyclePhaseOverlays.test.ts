import { makeFemaleCycle } from '@/testing/factories';
import { generatePhaseOverlays } from './cyclePhaseOverlays';

const cycle = makeFemaleCycle({ start_date: '2026-03-10', cycle_length: 28, period_length: 5 });
const bandsOf = (from: string, to: string, cycles = [cycle]) =>
  generatePhaseOverlays(cycles, from, to).map(
    ({ phase, startDate, endDate }) => `${phase} ${startDate.slice(5)} ${endDate.slice(5)}`,
  );

test('a cycle has four phases, across the change of the clocks', () => {
  expect(bandsOf('2026-03-12', '2026-04-05')).toEqual([
    'menstrual 03-12 03-15',
    'follicular 03-15 03-23',
    'ovulation 03-23 03-26',
    'luteal 03-26 04-05',
  ]);
});

test.each([
  { when: 'before', from: '2026-02-11', to: '2026-02-13', bands: ['menstrual 02-11 02-13'] },
  { when: 'long after', from: '2026-06-03', to: '2026-06-05', bands: ['menstrual 06-03 06-05'] },
])('others are taken to have followed each other $when', ({ from, to, bands }) => {
  expect(bandsOf(from, to)).toEqual(bands);
});

test('nothing is known without a cycle', () => {
  expect(bandsOf('2026-03-01', '2026-03-31', [])).toEqual([]);
});
