import { clampFrame, clampFrameInRange, type FrameRange, stepFrame, trimOf } from './frameClock';
import type { VideoSlot } from './videoProject';

export const offsetFromReferenceFrames = (referenceA: number, referenceB: number) =>
  referenceB - referenceA;

export const counterpartFrame = (frameA: number, offset: number, countB: number) =>
  clampFrame(frameA + offset, countB);
export const counterpartFrameInRange = (frameA: number, offset: number, rangeB: FrameRange) =>
  clampFrameInRange(frameA + offset, rangeB);

export const linkedStep = (
  { slot0, slot1 }: { slot0: number; slot1: number },
  delta: number,
  countA: number,
  countB: number,
) => ({ slot0: stepFrame(slot0, delta, countA), slot1: stepFrame(slot1, delta, countB) });

type Marked = Pick<VideoSlot, 'video' | 'referenceFrame'>;

/**
 * The seconds by which clip B is ahead of clip A while both show the same moment. The marks decide; clips that
 * aren't both marked began together.
 */
export function secondsAhead(a: Marked, b: Marked): number {
  if (a.referenceFrame === undefined || b.referenceFrame === undefined) return 0;
  return b.referenceFrame / b.video.fps - a.referenceFrame / a.video.fps;
}

/** What clip B shows beside a frame of clip A, also where the two were filmed at different rates. */
export function frameBeside(frameA: number, a: VideoSlot, b: VideoSlot): number {
  const seconds = frameA / a.video.fps + secondsAhead(a, b);
  // 2.4999999 instead of 2.5 would be another frame.
  const frame = Math.round(seconds * b.video.fps * 1e6) / 1e6;
  return clampFrameInRange(frame, trimOf(b));
}
