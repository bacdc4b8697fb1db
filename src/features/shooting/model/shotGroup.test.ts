import { computeDispersion, rejectOutliers } from './shotGroup';
import { MM_PER_UNIT } from './targetGeometry';

const shotsAt = (...places: [number, number][]) =>
  places.map(([position_x, position_y]) => ({ position_x, position_y }));
const tight: [number, number][] = [
  [50, 50],
  [51, 50],
  [50, 51],
  [49, 50],
];

test('one shot to the right: its distance counts from the centre of the target', () => {
  const result = computeDispersion(shotsAt([60, 50]))!;
  expect(result).toMatchObject({ shotCount: 1, excludedCount: 0, groupSizeMm: 0, mpiOffsetYMm: 0 });
  expect(result.meanRadiusMm).toBeCloseTo(14.0, 1);
  expect(result.mpiOffsetXMm).toBeCloseTo(14.0, 1);
  expect(result.correction).toEqual({
    clickValueMm: 4.5,
    verticalClicks: 0,
    verticalDir: null,
    horizontalClicks: 3,
    horizontalDir: 'left',
  });
});

test.each([
  { x: 50, y: 60, clickValue: 10 * MM_PER_UNIT, vertical: [1, 'up'], horizontal: [0, null] },
  { x: 50, y: 40, clickValue: 4 * MM_PER_UNIT, vertical: [3, 'down'], horizontal: [0, null] },
  { x: 40, y: 50, clickValue: '7', vertical: [0, null], horizontal: [2, 'right'] },
  { x: 40, y: 50, clickValue: '3,5', vertical: [0, null], horizontal: [3, 'right'] },
])('a group at $x, $y', ({ x, y, clickValue, vertical, horizontal }) => {
  const { correction } = computeDispersion(shotsAt([x, y]), clickValue)!;
  expect([correction.verticalClicks, correction.verticalDir]).toEqual(vertical);
  expect([correction.horizontalClicks, correction.horizontalDir]).toEqual(horizontal);
});

test('removed shots are no group', () => {
  expect(computeDispersion([])).toBeNull();
  expect(computeDispersion([{ position_x: 50, position_y: 50, deleted: true }])).toBeNull();
});

test.each([
  { name: 'four shots are kept whole', shots: shotsAt(...tight.slice(1), [95, 50]), kept: 4 },
  { name: 'a near one is no flier', shots: shotsAt(...tight, [50, 50], [61, 50]), kept: 6 },
  { name: 'a far one is', shots: shotsAt(...tight, [50, 50], [80, 50]), kept: 5 },
  { name: 'shots on one point', shots: shotsAt(...Array(6).fill([70, 70])), kept: 6 },
])('fliers: $name', ({ shots, kept }) => {
  const { core, excluded } = rejectOutliers(shots);
  expect([core.length, excluded]).toEqual([kept, shots.length - kept]);
});

test('at most two fliers, and of equally far ones the first', () => {
  const shots = shotsAt([20, 50], ...tight, [80, 50], [50, 80]);
  expect(rejectOutliers(shots)).toEqual({ core: [...shots.slice(1, 5), shots[6]], excluded: 2 });
});
