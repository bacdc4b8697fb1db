import { isVisibleAt, pointsAtTime } from './annotationTime';
import { DEFAULT_FRAME_RATE } from './slotIdentity';
import type { Annotation, VideoRef, VideoSlot } from './videoProject';

// All times are seconds of the clip, unless they are called output times.

const rateOf = (fps: number) => (fps > 0 ? fps : DEFAULT_FRAME_RATE);

export const durationSeconds = ({ fingerprint }: VideoRef) => fingerprint.durationMs / 1000;

interface TrimWindow {
  startSec: number;
  durationSec: number;
}

/** A trim that leaves nothing counts as none. */
export function trimRange(
  video: VideoRef,
  trimStartFrame?: number,
  trimEndFrame?: number,
): TrimWindow {
  const whole = durationSeconds(video);
  const fps = rateOf(video.fps);
  const startSec = Math.min(whole, Math.max(0, (trimStartFrame ?? 0) / fps));
  const end = trimEndFrame === undefined ? whole : Math.min(whole, (trimEndFrame + 1) / fps);
  return end > startSec
    ? { startSec, durationSec: end - startSec }
    : { startSec: 0, durationSec: whole };
}

export const outputFrameCount = (durationSec: number, fps: number) =>
  fps > 0 && durationSec > 0 ? Math.max(1, Math.round(durationSec * fps)) : 1;

export const exportTimeline = (durationSec: number, fps: number) =>
  Array.from({ length: outputFrameCount(durationSec, fps) }, (_, index) => index / rateOf(fps));

export function slowMotionPlan(durationSec: number, fps: number, speed: number) {
  const factor = speed > 0 && Number.isFinite(speed) ? speed : 1;
  const sourceTimes = exportTimeline(durationSec, fps);
  return {
    sourceTimes,
    outputTimes: sourceTimes.map((time) => time / factor),
    outputDurationSec: sourceTimes.length / rateOf(fps) / factor,
  };
}

/** Clip A begins where its trim does; the offset, in frames, chooses where clip B begins. */
export function compareExportWindows(slotA: VideoSlot, slotB: VideoSlot, alignmentOffset = 0) {
  const windowOf = ({ video, trimStartFrame, trimEndFrame }: VideoSlot) =>
    trimRange(video, trimStartFrame, trimEndFrame);
  const a = windowOf(slotA);
  const b = windowOf(slotB);
  const windows = { startASec: a.startSec, startBSec: b.startSec };
  if (alignmentOffset === 0) {
    return { ...windows, durationSec: Math.min(a.durationSec, b.durationSec) };
  }
  const fpsB = rateOf(slotB.video.fps);
  const endB = b.startSec + b.durationSec;
  const firstB = Math.round(b.startSec * fpsB);
  const lastB = Math.max(firstB, Math.round(endB * fpsB) - 1);
  const wantedB = Math.round(a.startSec * rateOf(slotA.video.fps)) + alignmentOffset;
  const startBSec = Math.min(lastB, Math.max(firstB, wantedB)) / fpsB;
  const durationSec = Math.max(0, Math.min(a.durationSec, endB - startBSec));
  return { ...windows, startBSec, durationSec };
}

export const annotationsAtTime = (annotations: readonly Annotation[], t: number) =>
  annotations
    .filter((annotation) => isVisibleAt(annotation, t))
    .map((annotation) => ({ annotation, points: pointsAtTime(annotation, t) }));
