import { buildConditionsSeries } from './conditionsSeries';

const entry = (entry_date: string, fields: object) => ({ entry_date, ...fields });

test.each([
  { days: 1, end: '2026-01-01', points: 1, last: '2026-01-01' },
  { days: 90, end: '2026-03-31', points: 90, last: '2026-03-31' },
  { days: 91, end: '2026-04-01', points: 46, last: '2026-04-01' },
  { days: 365, end: '2026-12-31', points: 73, last: '2026-12-27' },
  { days: 'no', end: '2025-12-31', points: 0, last: undefined },
])('$days days make $points points', ({ end, points, last }) => {
  const series = buildConditionsSeries([], '2026-01-01', end);
  expect(series.points).toHaveLength(points);
  expect(series.points.at(-1)?.date).toBe(last);
  expect(series.points.at(-1)?.dateTo).toBe(points ? end : undefined);
  expect(series.hasData).toBe(false);
});

test('every reading of a point weighs the same, and the weather that came first wins', () => {
  // The diary shows the newest first.
  const entries = [
    entry('2026-04-02', { temperature: 30 }),
    entry('2026-01-02', { weather: 'rain' }),
    entry('2026-01-02', { weather: 'sunny', temperature: 8, humidity: 120 }),
    entry('2026-01-01', { weather: 'sunny', temperature: ' -2.5 ', humidity: ' ' }),
    entry('2026-01-01', { weather: 'rain', temperature: 'cold' }),
    entry('2026-01-01', { temperature: 2 }),
  ] as Parameters<typeof buildConditionsSeries>[0];
  const series = buildConditionsSeries(entries, '2026-01-01', '2026-04-01');
  expect(series.points[0]).toEqual({
    date: '2026-01-01',
    dateTo: '2026-01-02',
    temperature: 2.5,
    humidity: 120,
    weather: 'sunny',
  });
  expect(series).toMatchObject({ tempMin: 1, tempMax: 4, weatherSeen: ['sunny'], hasData: true });
});
