import { linePath, nearestIndex, plotOf, ticksWithRoom, valueScale } from './plot';

const shape = { width: 100, height: 50, count: 5, bottom: -10, top: 40 };
const plot = plotOf(shape);

test('a plot reaches from its first to its last point, and from its lowest to its highest value', () => {
  expect([0, 4].map(plot.x)).toEqual([0, 100]);
  expect([40, 0, -10].map(plot.y)).toEqual([0, 40, 50]);
  expect([0, 4].map(plotOf({ ...shape, hasColumns: true }).x)).toEqual([10, 90]);
});

test('a single point and values that are all alike have a place too', () => {
  expect(plotOf({ ...shape, count: 1 }).x(0)).toBe(0);
  expect(valueScale(50, 7, 7)(7)).toBe(25);
});

test('a line breaks over days without a value, unless it joins them', () => {
  const values = [0, 10, null, 40, null];
  expect(linePath(plot, values)).toBe('M0 40L25 30M75 0');
  expect(linePath(plot, values, true)).toBe('M0 40L25 30L75 0');
});

test('a tick whose text would touch an earlier one is left out', () => {
  const ticks = [40, -10, 0, 20, -5].map((value) => ({ value, text: String(value) }));
  expect(ticksWithRoom(ticks, plot.y, 10).map(({ value }) => value)).toEqual([40, -10, 0, 20]);
});

test.each([
  { x: 5, xs: [], index: -1 },
  { x: 15, xs: [10, 20], index: 0 },
  { x: 15.1, xs: [10, 20], index: 1 },
  { x: 900, xs: [Number.NaN, 10, 20], index: 2 },
])('$index is the nearest of $xs to $x', ({ x, xs, index }) => {
  expect(nearestIndex(x, xs)).toBe(index);
});
