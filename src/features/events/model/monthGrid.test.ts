import { makeEvent } from '@/testing/factories';
import { eventsByDay } from './eventsByDay';
import { addMonths, monthGrid } from './monthGrid';

test.each([
  { month: '2021-02', weeks: 4, before: 0 },
  { month: '2026-03', weeks: 6, before: 6 },
  { month: '2026-05', weeks: 5, before: 4 },
  { month: '2026-08', weeks: 6, before: 5 },
])('$month has $weeks weeks, and $before days of the month before', ({ month, weeks, before }) => {
  const grid = monthGrid(month);
  expect(grid).toHaveLength(weeks);
  expect(grid.flat().indexOf(`${month}-01`)).toBe(before);
});

test('months go on over the turn of the year', () => {
  expect([addMonths('2026-12', 1), addMonths('2026-01', -1)]).toEqual(['2027-01', '2025-12']);
});

test('a camp stands on each of its days, one with a mistyped year on a year’s', () => {
  const camp = makeEvent({ id: 'camp', event_date: '2026-03-30', end_date: '2026-04-01' });
  const race = makeEvent({ id: 'race', event_date: '2026-03-31', end_date: '2026-03-30' });
  const days = eventsByDay([camp, race]);
  expect([...days].map(([day, events]) => [day, ...events.map(({ id }) => id)])).toEqual([
    ['2026-03-30', 'camp'],
    ['2026-03-31', 'camp', 'race'],
    ['2026-04-01', 'camp'],
  ]);
  expect(eventsByDay([{ ...camp, end_date: '2206-04-01' }]).size).toBe(367);
});
