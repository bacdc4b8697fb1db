import { makeShot } from '@/testing/factories';
import { notZoomed, settled, shotAt, toTargetUnits, withinSight, zoomBy } from './targetView';

const frame = { width: 400, height: 300 };

test.each([
  { point: { x: 200, y: 150 }, zoom: notZoomed, units: { x: 50, y: 50 } },
  { point: { x: 50, y: 0 }, zoom: notZoomed, units: { x: 0, y: 0 } },
  { point: { x: 200, y: 150 }, zoom: { scale: 2, x: 150, y: 0 }, units: { x: 25, y: 50 } },
  // A target can't be moved further than to its edge.
  { point: { x: 200, y: 150 }, zoom: { scale: 2, x: 999, y: 0 }, units: { x: 25, y: 50 } },
])('$point lies at $units with zoom $zoom', ({ point, zoom, units }) => {
  expect(toTargetUnits(point, zoom, frame)).toEqual(units);
});

test('what is under the fingers stays there', () => {
  const from = { x: 260, y: 90 };
  const to = { x: 250, y: 100 };
  const zoom = zoomBy(notZoomed, 2, { from, to }, frame);
  const [before, after] = [toTargetUnits(from, notZoomed, frame), toTargetUnits(to, zoom, frame)];
  expect(after.x).toBeCloseTo(before.x);
  expect(after.y).toBeCloseTo(before.y);
});

test.each([
  { factor: 0.5, during: 0.85, after: 1 },
  { factor: 4, during: 3.45, after: 3 },
])('a pinch by $factor shows $during and rests at $after', ({ factor, during, after }) => {
  const middle = { x: 200, y: 150 };
  const zoom = zoomBy(notZoomed, factor, { from: middle, to: middle }, frame);
  expect(zoom.scale).toBeCloseTo(during);
  expect(settled(zoom, frame).scale).toBe(after);
});

test('of two markers over each other the nearer one is touched, and none beside them', () => {
  const shots = [makeShot({ id: 'a', position_x: 50 }), makeShot({ id: 'b', position_x: 54 })];
  const at = (x: number, zoom = notZoomed) =>
    shotAt({ x, y: 50 }, shots, 1, zoom, { width: 300, height: 300 })?.id;
  expect([at(51), at(53), at(64)]).toEqual(['a', 'b', undefined]);
  expect(at(60)).toBe('b');
  expect(at(60, { scale: 3, x: 0, y: 0 })).toBeUndefined();
});

test('a marker can be dragged beside the square, but not to where nobody can touch it again', () => {
  expect(withinSight({ x: 110, y: 40 }, frame)).toEqual({ x: 110, y: 40 });
  expect(withinSight({ x: 900, y: -20 }, frame)).toEqual({ x: expect.closeTo(116.7, 1), y: 0 });
});
