import { classifyBiathlonHits } from './classifyBiathlonHits';
import { analyzeContours, type ContourMetrics, contourMetrics } from './contours';
import { detectPaperShots, detectTargetRing, pixelToTargetCoords } from './detectPaperTarget';

const square = (x: number, y: number, side: number) => [
  { x, y },
  { x: x + side, y },
  { x: x + side, y: y + side },
  { x, y: y + side },
];
const blob = (x: number, y: number, radius: number, circularity = 0.9): ContourMetrics => ({
  ...contourMetrics([]),
  centroidX: x,
  centroidY: y,
  radius,
  area: Math.PI * radius ** 2,
  circularity,
});

test('an outline is measured, also one that is no more than a point or a line', () => {
  expect(contourMetrics(square(2, 3, 10))).toEqual({
    centroidX: 7,
    centroidY: 8,
    area: 100,
    perimeter: 40,
    circularity: Math.PI / 4,
    radius: Math.sqrt(100 / Math.PI),
    bbox: { x: 2, y: 3, width: 10, height: 10 },
    pointCount: 4,
  });
  const [nothing, point, line] = analyzeContours([
    [],
    [{ x: 4, y: 4 }],
    [
      { x: 0, y: 0 },
      { x: 3, y: 4 },
    ],
  ]);
  expect(nothing).toMatchObject({ centroidX: 0, perimeter: 0, bbox: { x: 0, width: 0 } });
  expect(point).toMatchObject({ area: 0, perimeter: 0, circularity: 0, radius: 0 });
  expect(line).toMatchObject({ area: 0, perimeter: 10, circularity: 0 });
});

test('the ring is the largest round outline, but not that of the whole picture', () => {
  const [picture, first, second] = [blob(500, 500, 550), blob(400, 500, 300), blob(600, 500, 300)];
  expect(detectTargetRing([picture, first, second], 1000, 1000)).toEqual({
    centerX: 400,
    centerY: 500,
    radiusPx: 300,
  });
  expect(detectTargetRing([first], 0, 0)).toBeNull();
});

test.each([
  { radiusPx: 100, x: 300, expected: { x: 100, y: 50 } },
  { radiusPx: 0, x: 300, expected: { x: 50, y: 50 } },
])('with a ring of $radiusPx pixels a point lies at $expected', ({ radiusPx, x, expected }) => {
  const ring = { centerX: 200, centerY: 200, radiusPx };
  expect(pixelToTargetCoords(x, 200, ring, 50)).toEqual(expected);
});

test('of two holes in almost the same place the rounder one counts', () => {
  const ring = { centerX: 500, centerY: 500, radiusPx: 500 };
  const holes = [
    [100, 0.8],
    [119, 0.9],
    [300, 0.7],
    [320, 0.6],
  ] as const;
  const shots = detectPaperShots(
    holes.map(([x, roundness]) => blob(x, 500, 10, roundness)),
    ring,
  );
  expect(shots.map(({ pixelX }) => pixelX)).toEqual([119, 300, 320]);
});

test('of a board the five leftmost marks of about the same size count', () => {
  const marks = [60, 10, 50, 20, 40, 30].map((x) => blob(x, 5, 10));
  const others = [blob(1, 5, 4.9), blob(2, 5, 18.1), blob(3, 5, 10, 0.59)];
  expect(classifyBiathlonHits([...marks, ...others])).toEqual(
    [10, 20, 30, 40, 50].map((pixelX, slot) => ({ slot, pixelX, pixelY: 5 })),
  );
  expect(classifyBiathlonHits([])).toEqual([]);
});
