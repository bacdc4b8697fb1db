import { layoutFor, scaleSize } from './responsive';

test.each([
  { window: [392, 800], isTablet: false, columns: 1, contentMaxWidth: 392, cardWidth: 360 },
  { window: [599.5, 960], isTablet: false, columns: 1, contentMaxWidth: 599.5, cardWidth: 567.5 },
  { window: [800, 800], isTablet: true, columns: 2, contentMaxWidth: 900, cardWidth: 368 },
  { window: [800, 1280], isTablet: true, columns: 2, contentMaxWidth: 900, cardWidth: 368 },
  { window: [1280, 800], isTablet: true, columns: 3, contentMaxWidth: 900, cardWidth: 820 / 3 },
])('a window of $window has $columns columns', ({ window: [width, height], ...layout }) => {
  expect(layoutFor(width!, height!)).toMatchObject(layout);
});

test('halves round up', () => {
  expect([scaleSize(16, 1.3), scaleSize(2.5, 1), scaleSize(-2.5, 1)]).toEqual([21, 3, -2]);
});
