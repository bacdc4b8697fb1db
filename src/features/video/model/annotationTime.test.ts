import { keptOnPicture, labelAnchor, toFreehandPath, toPolylinePoints } from './annotationPixels';
import { angleAt, isVisibleAt, pointsAtTime, upsertKeyframe } from './annotationTime';
import type { Annotation, Keyframe } from './videoProject';

const drawn = (keyframes: Keyframe[], more: Partial<Annotation> = {}): Annotation => ({
  id: 'a',
  kind: 'polyline',
  keyframes,
  style: { color: '#ffffff', strokeWidth: 3 },
  ...more,
});
const at = (t: number, ...points: [number, number][]): Keyframe => ({
  t,
  points: points.map(([x, y]) => ({ x, y })),
});

test('points move in straight lines between keyframes, in whatever order these are stored', () => {
  const keyframes = [at(3, [1, 1]), at(1, [0, 0])];
  for (const annotation of [drawn(keyframes), drawn(keyframes.toReversed())]) {
    expect([0, 1, 2, 4].map((t) => pointsAtTime(annotation, t)[0]!.x)).toEqual([0, 0, 0.5, 1]);
  }
});

test('a point that only one keyframe has stands still', () => {
  const annotation = drawn([at(1, [0, 0]), at(3, [1, 1], [0.2, 0.3])]);
  expect(pointsAtTime(annotation, 2)).toEqual([
    { x: 0.5, y: 0.5 },
    { x: 0.2, y: 0.3 },
  ]);
});

test('an annotation shows at both ends of its time', () => {
  const annotation = drawn([at(0, [0, 0])], { visibleFrom: 2, visibleTo: 5 });
  expect([1.99, 2, 5, 5.01].map((t) => isVisibleAt(annotation, t))).toEqual([
    false,
    true,
    true,
    false,
  ]);
});

test('an angle is measured as it is drawn', () => {
  const corner = drawn([at(0, [0.5, 0], [0, 0], [0.5, 1])]);
  // On a picture twice as wide as high, the arms are (1, 0) and (1, 1).
  expect(angleAt(corner, 0, 2)).toBeCloseTo(45);
  expect(angleAt(corner, 0)).toBeCloseTo(63.43);
  expect(angleAt(drawn([at(0, [0, 0], [1, 1])]), 0)).toBeNull();
});

test('a keyframe takes the place of the one at the same time alone', () => {
  const keyframes = [at(1, [0, 0]), at(2, [0, 0]), at(3, [0, 0])];
  expect(upsertKeyframe(keyframes, at(2, [1, 1])).map(({ points }) => points[0]!.x)).toEqual([
    0, 1, 0,
  ]);
  expect(upsertKeyframe(keyframes, at(2.0001, [1, 1]))).toHaveLength(4);
});

test('points become pixels', () => {
  const points = at(0, [0, 0], [0.5, 1]).points;
  expect(toFreehandPath(points, 200, 100)).toBe('M 0 0 L 100 100');
  expect(toPolylinePoints(points, 200, 100)).toBe('0,0 100,100');
  expect(labelAnchor([{ x: 0.5, y: 0.5 }], 200, 100)).toEqual({ x: 108, y: 42 });
});

test('a text at an edge stays on the picture, and no other one moves', () => {
  const text = { text: 'Schulter', size: 16 };
  const place = (x: number, y: number) => keptOnPicture({ x, y }, text, 390, 220);
  expect(place(100, 100)).toEqual({ x: 100, y: 100, size: 16 });
  const { x, y } = place(298, 9);
  expect(x + 8 * 9).toBeLessThan(390);
  expect(y).toBeGreaterThan(16);
  // Too long a one becomes smaller: beside it there may be another film.
  const long = keptOnPicture({ x: 9, y: 230 }, { ...text, text: 'e'.repeat(60) }, 390, 220);
  expect(long.x).toBeCloseTo(0);
  expect(60 * 0.6 * long.size).toBeLessThan(390);
});
