import { type GuideKind, guideSegments } from './guideSegments';

const ends = (kind: GuideKind, width: number, height: number) =>
  guideSegments(kind, width, height).map(({ x1, y1, x2, y2 }) =>
    [x1, y1, x2, y2].map((length) => Math.round(length)),
  );

test.each([
  {
    kind: 'thirds',
    lines: [
      [100, 0, 100, 150],
      [0, 50, 300, 50],
      [200, 0, 200, 150],
      [0, 100, 300, 100],
    ],
  },
  {
    kind: 'center',
    lines: [
      [150, 0, 150, 150],
      [0, 75, 300, 75],
    ],
  },
  {
    kind: 'diagonals',
    lines: [
      [0, 0, 300, 150],
      [300, 0, 0, 150],
    ],
  },
  { kind: 'none', lines: [] },
] as const)('$kind of a picture', ({ kind, lines }) => {
  expect(ends(kind, 300, 150)).toEqual(lines);
});

test('a grid has six fields each way, a picture without a size no lines', () => {
  const grid = ends('grid', 600, 300);
  expect(grid).toHaveLength(10);
  expect(grid.slice(0, 2)).toEqual([
    [100, 0, 100, 300],
    [0, 50, 600, 50],
  ]);
  expect(ends('thirds', 0, 100)).toEqual([]);
});
