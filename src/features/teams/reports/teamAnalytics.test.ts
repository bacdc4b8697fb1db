import { hasTrendData, teamAnalyticsPath, trendArrow, trendBarHeight } from './teamAnalytics';

test.each([
  [undefined, '/team-analytics/teams/a%2F%20b'],
  [{ period: '30d', week: '' }, '/team-analytics/teams/a%2F%20b?period=30d'],
  [
    { period: '30d', week: '2025-03-10' },
    '/team-analytics/teams/a%2F%20b?period=30d&week=2025-03-10',
  ],
])('the path of a report over %p', (options, path) => {
  expect(teamAnalyticsPath('a/ b', options)).toBe(path);
});

test('a bar stays inside its chart, and a week without shots makes no trend', () => {
  const heights = [null, 0, 64, 150].map((accuracy) => trendBarHeight({ accuracy }));
  expect(heights).toEqual([2, 2, 64, 100]);
  const silent = { label: 'W1', accuracy: null };
  expect(hasTrendData([silent])).toBe(false);
  expect(hasTrendData([silent, { label: 'W2', accuracy: 0 }])).toBe(true);
});

test('an unknown trend counts as stable', () => {
  expect(['up', 'down', 'sideways', undefined].map(trendArrow)).toEqual(['↑', '↓', '→', '→']);
});
