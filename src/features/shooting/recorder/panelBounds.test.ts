import { keptWithin, panelBounds } from './panelBounds';

const window = { width: 1000, height: 700 };
const container = { width: 600, height: 400 };
const panel = { x: 8, y: 20, width: 168, height: 104 };

test.each([
  { name: 'a panel', panel, container, min: { x: 0, y: -12 }, max: { x: 416, y: 268 } },
  {
    name: 'one larger than its container',
    panel: { ...panel, width: 700, height: 500 },
    container,
    min: { x: 0, y: -12 },
    max: { x: 0, y: -12 },
  },
  {
    name: 'one in a container without a size yet',
    panel,
    container: { width: 0, height: 0 },
    min: { x: -1000, y: -700 },
    max: { x: 1000, y: 700 },
  },
])('how far $name may be dragged', ({ panel, container, min, max }) => {
  expect(panelBounds(panel, container, window)).toEqual({ min, max });
});

test('a panel stays in sight when its container becomes smaller', () => {
  const bounds = panelBounds(panel, container, window);
  expect(keptWithin({ x: 700, y: 100 }, bounds)).toEqual({ x: 416, y: 100 });
});
