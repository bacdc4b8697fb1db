import type { NormPoint, VideoSlot } from './videoProject';

/** Older slots hold their points relative to a frame of this shape, with the picture fitted in. */
export const FRAME_BOX_ASPECT = 16 / 9;

interface ContentRect {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Where the picture lies in a box that it is fitted into, as shares of the box. */
export function contentRectInBox(
  videoWidth: number,
  videoHeight: number,
  boxAspect = FRAME_BOX_ASPECT,
): ContentRect {
  const isSized = videoWidth > 0 && videoHeight > 0 && boxAspect > 0;
  const shape = isSized ? videoWidth / videoHeight / boxAspect : 1;
  const width = Math.min(1, shape);
  const height = Math.min(1, 1 / shape);
  return { left: (1 - width) / 2, top: (1 - height) / 2, width, height };
}

/** The same in pixels. */
export function contentRectPx(
  videoWidth: number,
  videoHeight: number,
  boxWidth: number,
  boxHeight: number,
): ContentRect {
  if (!(boxWidth > 0 && boxHeight > 0)) return { left: 0, top: 0, width: 0, height: 0 };
  const rect = contentRectInBox(videoWidth, videoHeight, boxWidth / boxHeight);
  return {
    left: rect.left * boxWidth,
    top: rect.top * boxHeight,
    width: rect.width * boxWidth,
    height: rect.height * boxHeight,
  };
}

const clampShare = (value: number) => Math.min(1, Math.max(0, value));

/** Points in the black bars land on the picture's edge. */
export function boxPointToVideoPoint(
  { x, y }: NormPoint,
  videoWidth: number,
  videoHeight: number,
): NormPoint {
  const rect = contentRectInBox(videoWidth, videoHeight);
  return {
    x: clampShare((x - rect.left) / rect.width),
    y: clampShare((y - rect.top) / rect.height),
  };
}

/** The slot with all its points relative to the picture; the same slot when they are already. */
export function migrateSlotAnnotationSpace(slot: VideoSlot): VideoSlot {
  if (slot.annotationSpace === 'video') return slot;
  const { width, height } = slot.video;
  return {
    ...slot,
    annotationSpace: 'video',
    annotations: slot.annotations.map((annotation) => ({
      ...annotation,
      keyframes: annotation.keyframes.map((keyframe) => ({
        ...keyframe,
        points: keyframe.points.map((point) => boxPointToVideoPoint(point, width, height)),
      })),
    })),
  };
}
