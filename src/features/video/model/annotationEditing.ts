import { denormalize, labelLine } from './annotationPixels';
import { pointsAtTime, upsertKeyframe } from './annotationTime';
import type { Annotation, NormPoint } from './videoProject';

interface Pixel {
  x: number;
  y: number;
}

function distanceToSegment(touch: Pixel, a: Pixel, b: Pixel): number {
  const [dx, dy] = [b.x - a.x, b.y - a.y];
  const length = dx * dx + dy * dy;
  const along = length === 0 ? 0 : ((touch.x - a.x) * dx + (touch.y - a.y) * dy) / length;
  const share = Math.min(1, Math.max(0, along));
  return Math.hypot(touch.x - a.x - share * dx, touch.y - a.y - share * dy);
}

/** Pixels from a touch to the annotation as it is drawn at `t`. */
export function distanceToAnnotation(
  annotation: Annotation,
  t: number,
  width: number,
  height: number,
  x: number,
  y: number,
): number {
  const points = pointsAtTime(annotation, t);
  const { label } = annotation.style;
  const lines = [points.map((point) => denormalize(point, width, height))];
  // People touch the words: at the picture's edge these lie beside their point.
  if (label) lines.push(labelLine(label, points, width, height));
  const distances = lines.flatMap((line) =>
    // The first point alone counts only where it has no line.
    line.map((pixel, index) => distanceToSegment({ x, y }, line[index - 1] ?? pixel, pixel)),
  );
  return Math.min(Number.POSITIVE_INFINITY, ...distances);
}

/** The annotation on top within the threshold, in pixels. */
export function hitTestAnnotation(
  annotations: readonly Annotation[],
  t: number,
  width: number,
  height: number,
  x: number,
  y: number,
  threshold: number,
): string | null {
  const hit = annotations.findLast(
    (annotation) => distanceToAnnotation(annotation, t, width, height, x, y) <= threshold,
  );
  return hit?.id ?? null;
}

/** Strokes and texts can only be moved whole. */
export function controlHandles(annotation: Annotation, t: number) {
  if (annotation.kind !== 'angle' && annotation.kind !== 'polyline') return [];
  return pointsAtTime(annotation, t).map((point, index) => ({ index, point }));
}

/** The nearest handle; of two equally near ones the later, which lies on top. */
export function handleHitTest(
  annotation: Annotation,
  t: number,
  width: number,
  height: number,
  x: number,
  y: number,
  radius: number,
): number | null {
  let best: { index: number | null; distance: number } = { index: null, distance: radius };
  for (const { index, point } of controlHandles(annotation, t)) {
    const pixel = denormalize(point, width, height);
    const distance = Math.hypot(x - pixel.x, y - pixel.y);
    if (distance <= best.distance) best = { index, distance };
  }
  return best.index;
}

export function selectionBounds(annotation: Annotation, t: number) {
  const points = pointsAtTime(annotation, t);
  if (points.length === 0) return null;
  const xs = points.map(({ x }) => x);
  const ys = points.map(({ y }) => y);
  return {
    minX: Math.min(...xs),
    maxX: Math.max(...xs),
    minY: Math.min(...ys),
    maxY: Math.max(...ys),
  };
}

const clampShare = (share: number) => Math.min(1, Math.max(0, share));
export const clampPoint = ({ x, y }: NormPoint): NormPoint => ({
  x: clampShare(x),
  y: clampShare(y),
});

/** Pushed against an edge, a shape is flattened there. */
export const translatePoints = (points: readonly NormPoint[], dx: number, dy: number) =>
  points.map(({ x, y }) => clampPoint({ x: x + dx, y: y + dy }));

export const setControlPoint = (points: readonly NormPoint[], index: number, point: NormPoint) =>
  points.map((old, at) => (at === index ? clampPoint(point) : old));

/** A move is kept as a keyframe at its time: from then on the shape travels between both places. */
export const applyPointsAtTime = (
  annotation: Annotation,
  points: NormPoint[],
  t: number,
): Annotation => ({
  ...annotation,
  keyframes: upsertKeyframe(annotation.keyframes, { t, points }),
});

const isOnFrame = (time: number, t: number, fps: number) =>
  Math.round(time * fps) === Math.round(t * fps);

export const hasKeyframeAt = ({ keyframes }: Annotation, t: number, fps: number) =>
  keyframes.some((keyframe) => isOnFrame(keyframe.t, t, fps));

/** The last keyframe stays. */
export function toggleKeyframeAt(annotation: Annotation, t: number, fps: number): Annotation {
  const { keyframes } = annotation;
  const there = keyframes.find((keyframe) => isOnFrame(keyframe.t, t, fps));
  if (!there) return applyPointsAtTime(annotation, [...pointsAtTime(annotation, t)], t);
  if (keyframes.length === 1) return annotation;
  return { ...annotation, keyframes: keyframes.filter((keyframe) => keyframe !== there) };
}
