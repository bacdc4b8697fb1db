import type { VideoSlot } from './videoProject';

// Frames count from 0 at the clip's frame rate; frame i covers the time from i / fps to (i + 1) / fps.

/** Both ends belong to it. */
export interface FrameRange {
  start: number;
  end: number;
}

const clamp = (value: number, least: number, most: number) =>
  Math.min(most, Math.max(least, value));
const clampShare = (share: number) => clamp(share, 0, 1);

export const clampFrame = (frame: number, count: number) =>
  count > 0 ? Math.round(clamp(frame, 0, count - 1)) : 0;
export const stepFrame = (frame: number, delta: number, count: number) =>
  clampFrame(frame + delta, count);

export const timeToFrame = (seconds: number, fps: number) =>
  fps > 0 ? Math.round(seconds * fps) : 0;
/** When the frame begins: the time of its annotations. */
export const frameToTime = (frame: number, fps: number) => (fps > 0 ? frame / fps : 0);
/** The middle of the frame: a player that is sent to its start may show the one before. */
export const frameSeekTime = (frame: number, fps: number) => (fps > 0 ? (frame + 0.5) / fps : 0);

export const scrubToFrame = (share: number, count: number) =>
  count > 0 ? Math.round(clampShare(share) * (count - 1)) : 0;
export const frameToScrub = (frame: number, count: number) =>
  count > 1 ? clampFrame(frame, count) / (count - 1) : 0;

export function resolveRange(count: number, trimStart?: number, trimEnd?: number): FrameRange {
  if (count <= 0) return { start: 0, end: 0 };
  const start = clampFrame(Math.round(trimStart ?? 0), count);
  const end = clampFrame(Math.round(trimEnd ?? count - 1), count);
  return { start, end: Math.max(start, end) };
}

export const trimOf = ({ video, trimStartFrame, trimEndFrame }: VideoSlot) =>
  resolveRange(video.fingerprint.frameCount, trimStartFrame, trimEndFrame);

export const rangeCount = ({ start, end }: FrameRange) => end - start + 1;
export const clampFrameInRange = (frame: number, { start, end }: FrameRange) =>
  clamp(Math.round(frame), start, end);
export const stepFrameInRange = (frame: number, delta: number, range: FrameRange) =>
  clampFrameInRange(frame + delta, range);

/** Playing from the end starts over. */
export const playbackStartFrame = (frame: number, range: FrameRange) =>
  frame >= range.end ? range.start : clampFrameInRange(frame, range);

export const scrubToFrameInRange = (share: number, { start, end }: FrameRange) =>
  start + Math.round(clampShare(share) * (end - start));
export const frameToScrubInRange = (frame: number, range: FrameRange) =>
  range.end > range.start
    ? (clampFrameInRange(frame, range) - range.start) / (range.end - range.start)
    : 0;

export const prefetchWindow = (center: number, radius: number, count: number) =>
  count > 0 ? prefetchWindowInRange(center, radius, { start: 0, end: count - 1 }) : [];

export function prefetchWindowInRange(center: number, radius: number, range: FrameRange): number[] {
  if (range.end < range.start) return [];
  const reach = Math.max(0, Math.round(radius));
  const first = clampFrameInRange(center - reach, range);
  const last = clampFrameInRange(center + reach, range);
  return Array.from({ length: last - first + 1 }, (_, index) => first + index);
}

/** Minutes, seconds and hundredths, which are cut: a clock never runs ahead. */
export function formatClock(seconds: number): string {
  const time = Math.max(0, seconds);
  const whole = Math.floor(time);
  const parts = [Math.floor(whole / 60), whole % 60, Math.floor((time - whole) * 100)];
  const [minutes, rest, hundredths] = parts.map((part) => String(part).padStart(2, '0'));
  return `${minutes}:${rest}.${hundredths}`;
}
