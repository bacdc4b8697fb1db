/** @jest-environment node */
import { drawRiders } from './drawRiders';
import type { Rider } from './readRiders';

function riderAt(number: number, lat: number, lng: number): Rider {
  const point = { captured_at: '', accuracy_m: 5, distance_m: null, elapsed_seconds: null };
  const trail = [{ ...point, rider_id: '', lat, lng }];
  return { number, name: `Rider ${number}`, placed_at: null, trail };
}

const dotsIn = (svg: string) =>
  [...svg.matchAll(/<circle cx="(-?\d+)" cy="(-?\d+)"/g)].map(([, x, y]) => [Number(x), Number(y)]);

test('one far-off rider stands at the edge, and the picture follows the others', () => {
  const squad = [riderAt(0, 49.55, 16.07), riderAt(1, 49.56, 16.08), riderAt(2, 49.55, 16.09)];
  const dots = dotsIn(drawRiders(squad, ''));
  // In Prague, to the west and a little to the north.
  const svg = drawRiders([...squad, riderAt(3, 50.08, 14.43)], '');
  expect(dotsIn(svg).slice(0, 3)).toEqual(dots);
  expect(dotsIn(svg)[3]).toEqual([30, expect.any(Number)]);
  expect(svg).toMatch(/>Rider 3 · 13\d km</);
  // To the north, above whatever the others have ridden.
  const [, , , north] = dotsIn(drawRiders([...squad, riderAt(3, 50.55, 16.08)], ''));
  expect(north![1]).toBe(30);
  // Of two nobody can say who is the far one.
  const [west, east] = dotsIn(drawRiders([riderAt(3, 50.08, 14.43), squad[0]!], ''));
  expect(east![0]! - west![0]!).toBeGreaterThan(800);
});
