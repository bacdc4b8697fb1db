import { drawnTrend } from './drawnTrend';

const numbers = (count: number) => Array.from({ length: count }, (_, index) => index);

test('a long trend is thinned, with its latest point, and the period before in the same places', () => {
  const { current, previous } = drawnTrend(numbers(30), numbers(9), 14);
  expect(current).toEqual([0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 26, 28, 29]);
  expect(previous).toEqual([0, 2, 4, 6, 8]);
});

test('a short one is drawn whole', () => {
  expect(drawnTrend(numbers(3), numbers(1), 14)).toEqual({ current: [0, 1, 2], previous: [0] });
});
