import { addMonths, monthGrid } from './monthGrid';

test.each([
  { month: '2021-02', weeks: 4, before: 0 },
  { month: '2026-03', weeks: 6, before: 6 },
  { month: '2026-05', weeks: 5, before: 4 },
  { month: '2026-08', weeks: 6, before: 5 },
  { month: '2026-08', weekStart: 'sunday', weeks: 6, before: 6 },
])(
  '$month has $weeks weeks, and $before days of the month before',
  ({ month, weekStart, weeks, before }) => {
    const grid = monthGrid(month, weekStart);
    expect(grid).toHaveLength(weeks);
    expect(grid.flat().indexOf(`${month}-01`)).toBe(before);
  },
);

test('months go on over the turn of the year', () => {
  expect([addMonths('2026-12', 1), addMonths('2026-01', -1)]).toEqual(['2027-01', '2025-12']);
  expect(['2026-00', ''].map((month) => addMonths(month, 1))).toEqual(['2026-00', '']);
});
