import {
  compareExportWindows,
  outputFrameCount,
  slowMotionPlan,
  trimRange,
} from './exportTimeline';
import type { VideoRef, VideoSlot } from './videoProject';

const clip = (seconds: number, fps = 30): VideoRef => ({
  videoId: 'a',
  fps,
  width: 1920,
  height: 1080,
  fingerprint: { durationMs: seconds * 1000, sizeBytes: 1, frameCount: seconds * fps },
});

test.each([
  { trim: [30, 59], startSec: 1, durationSec: 1 },
  { trim: [], startSec: 0, durationSec: 10 },
  { trim: [300], startSec: 0, durationSec: 10 },
  { trim: [undefined, 400], startSec: 0, durationSec: 10 },
  { trim: [100, 50], startSec: 0, durationSec: 10 },
])('of ten seconds, the trim $trim takes $durationSec from $startSec', ({ trim, ...taken }) => {
  expect(trimRange(clip(10), ...trim)).toEqual(taken);
  expect(trimRange(clip(10, 0), ...trim)).toEqual(taken);
});

test('a film has at least one picture', () => {
  expect([1, 1.05, 0.01, 0].map((seconds) => outputFrameCount(seconds, 30))).toEqual([
    30, 32, 1, 1,
  ]);
});

test('slow motion holds each picture longer', () => {
  const { sourceTimes, outputTimes, outputDurationSec } = slowMotionPlan(1, 30, 0.25);
  expect([sourceTimes.length, outputTimes[1], outputDurationSec]).toEqual([30, 4 / 30, 4]);
  expect(slowMotionPlan(1, 30, 0).outputDurationSec).toBe(1);
});

test.each([
  { offset: 0, startBSec: 2, durationSec: 2 },
  { offset: 150, startBSec: 3, durationSec: 2 },
  { offset: 18, startBSec: 2, durationSec: 2 },
  { offset: 440, startBSec: 470 / 60, durationSec: 10 / 60 },
])('an offset of $offset frames begins clip B at $startBSec s', ({ offset, ...expected }) => {
  const slot = (video: VideoRef, trimStartFrame: number, trimEndFrame: number): VideoSlot => ({
    video,
    annotations: [],
    trimStartFrame,
    trimEndFrame,
  });
  const windows = compareExportWindows(slot(clip(10), 30, 89), slot(clip(8, 60), 120, 479), offset);
  expect(windows.startASec).toBe(1);
  expect(windows.startBSec).toBeCloseTo(expected.startBSec);
  expect(windows.durationSec).toBeCloseTo(expected.durationSec);
});
