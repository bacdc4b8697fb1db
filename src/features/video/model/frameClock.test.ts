import { i18n } from '@/i18n';
import { loadTexts } from '@/i18n/startI18n';
import { frameBeside } from './alignment';
import {
  clampFrame,
  formatClock,
  playbackStartFrame,
  prefetchWindow,
  resolveRange,
  scrubToFrameInRange,
} from './frameClock';
import type { VideoSlot } from './videoProject';
import {
  applyTrimEdge,
  dragToFrame,
  fineScrubTierLabel,
  nextSpeed,
  speedLabel,
} from './viewerSettings';

test.each([
  { count: 0, trim: [3, 7], range: [0, 0] },
  { count: 100, trim: [], range: [0, 99] },
  { count: 100, trim: [120, 10], range: [99, 99] },
  { count: 100, trim: [40, 10], range: [40, 40] },
  { count: 100, trim: [2.5, 7.5], range: [3, 8] },
])('a clip of $count frames trimmed to $trim plays $range', ({ count, trim, range }) => {
  const { start, end } = resolveRange(count, ...trim);
  expect([start, end]).toEqual(range);
});

test('positions between two frames become the nearer one', () => {
  expect([-0.4, 9.4, 8.5].map((frame) => clampFrame(frame, 10))).toEqual([0, 9, 9]);
  expect(scrubToFrameInRange(0.25, { start: 10, end: 20 })).toBe(13);
});

test('playing from the end starts over', () => {
  const range = { start: 10, end: 50 };
  expect([50, 49, 5, 49.6].map((frame) => playbackStartFrame(frame, range))).toEqual([
    10, 49, 10, 50,
  ]);
});

test('frames around the start of a clip are fetched as far as there are any', () => {
  expect(prefetchWindow(2, 8, 100)).toHaveLength(11);
  expect(prefetchWindow(5, -2, 100)).toEqual([5]);
});

test.each([
  [75.5, '01:15.50'],
  [3725.25, '62:05.25'],
  [-3, '00:00.00'],
  [59.999, '00:59.99'],
  [1 / 30, '00:00.03'],
])('%s s read %s', (seconds, text) => expect(formatClock(seconds)).toBe(text));

test('speeds halve down to a sixty-fourth and begin anew', () => {
  expect([1, 0.5, 0.125, 1 / 64, 2, 0.3].map(speedLabel)).toEqual([
    '1×',
    '½×',
    '1/8×',
    '1/64×',
    '2×',
    '0.3×',
  ]);
  expect([1, 1 / 64, 0.3].map(nextSpeed)).toEqual([0.5, 1, 1]);
});

test('a finger further down scrubs finer', async () => {
  await loadTexts(i18n, 'en');
  expect([-200, 39.9, 40, 100, 150].map(fineScrubTierLabel)).toEqual([
    null,
    null,
    'Half-speed',
    'Quarter-speed',
    'Fine',
  ]);
  expect(dragToFrame(0.5, 100, 400, 0.5, { start: 0, end: 100 })).toBe(63);
});

test('a trim edge that is dragged past the other one never turns the trim round', () => {
  expect(applyTrimEdge('start', 60, 10, 50)).toEqual({ start: 60, end: undefined });
  expect(applyTrimEdge('end', 5, 10, 50)).toEqual({ start: undefined, end: 5 });
  expect(applyTrimEdge('start', 20, 10, 50)).toEqual({ start: 20, end: 50 });
});

const slotAt = (fps: number, frameCount: number, referenceFrame?: number) =>
  ({
    video: { fps, fingerprint: { frameCount } },
    annotations: [],
    referenceFrame,
  }) as unknown as VideoSlot;

test.each([
  {
    name: 'equal rates keep the offset',
    a: slotAt(30, 300, 12),
    b: slotAt(30, 300, 30),
    at: [12, 20],
    beside: [30, 38],
  },
  {
    name: 'a quicker clip moves by more frames',
    a: slotAt(30, 300, 10),
    b: slotAt(240, 2400, 100),
    at: [10, 11, 20],
    beside: [100, 108, 180],
  },
  {
    name: 'without both marks both began together',
    a: slotAt(60, 300, 10),
    b: slotAt(30, 150),
    at: [0, 60],
    beside: [0, 30],
  },
  {
    name: 'it stays inside the clip',
    a: slotAt(30, 300, 0),
    b: slotAt(30, 100, 50),
    at: [80],
    beside: [99],
  },
])('two clips side by side: $name', ({ a, b, at, beside }) => {
  expect(at.map((frame) => frameBeside(frame, a, b))).toEqual(beside);
});
