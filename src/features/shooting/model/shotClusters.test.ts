import { clusterRadiusFor, clusterShots, groupGeometry } from './shotClusters';

const at = (...places: [x: number, y: number][]) =>
  places.map(([position_x, position_y]) => ({ position_x, position_y }));
const times = (count: number, x: number, y: number) =>
  at(...Array.from({ length: count }, (): [number, number] => [x, y]));

test.each([
  [50, 10],
  [51, 9.901],
  [200, 5],
  [313, 4],
  [12_000, 4],
])('%s shots are gathered within %s', (count, radius) => {
  expect(clusterRadiusFor(count)).toBe(radius);
});

test('a cluster takes the shots near its moving centre', () => {
  const shots = at([18, 50], [0, 50], [9, 50]);
  expect(clusterShots(shots)).toEqual([
    { x: 4.5, y: 50, count: 2, intensity: 1 },
    { x: 18, y: 50, count: 1, intensity: 0.5 },
  ]);
  expect(clusterShots([])).toEqual([]);
});

test('one large cluster among many small ones does not pale them', () => {
  const single = at(...Array.from({ length: 9 }, (_, row): [number, number] => [0, row * 20 - 50]));
  const intensities = clusterShots([...single, ...times(20, 90, 50)]).map((each) => each.intensity);
  expect(intensities).toEqual(Array(10).fill(1));
});

test('a group is told from ten shots on that lie together', () => {
  const tight = at([48, 50], [52, 50], [50, 48], [50, 52], [50, 50], [50, 50], [50, 50], [50, 50]);
  const nine = [...tight, ...at([50, 56])];
  expect(groupGeometry(nine, clusterShots(nine))).toBeNull();
  const ten = [...nine, ...at([50, 44])];
  expect(groupGeometry(ten, clusterShots(ten))).toEqual({ x: 50, y: 50, r50: 2, r90: 6 });
  const apart = [...times(5, 30, 50), ...times(5, 70, 50)];
  expect(groupGeometry(apart, clusterShots(apart))).toBeNull();
});
