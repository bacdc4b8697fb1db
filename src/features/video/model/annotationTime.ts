import type { Annotation, Keyframe, NormPoint } from './videoProject';

export const isVisibleAt = ({ visibleFrom = 0, visibleTo = Infinity }: Annotation, t: number) =>
  t >= visibleFrom && t <= visibleTo;

export const isSortedByTime = (keyframes: readonly Keyframe[]) =>
  keyframes.every(({ t }, index) => index === 0 || keyframes[index - 1]!.t <= t);

const byTime = (a: Keyframe, b: Keyframe) => a.t - b.t;

/** Between two keyframes the points move in straight lines. */
export function pointsAtTime({ keyframes }: Annotation, t: number): readonly NormPoint[] {
  const sorted = isSortedByTime(keyframes) ? keyframes : [...keyframes].sort(byTime);
  const next = sorted.findIndex((keyframe) => keyframe.t >= t);
  if (next === -1) return sorted.at(-1)?.points ?? [];
  const to = sorted[next]!;
  const from = sorted[next - 1];
  if (!from || to.t === t) return to.points;
  return lerpPoints(from.points, to.points, (t - from.t) / (to.t - from.t));
}

/** A point that only one of the lists has stays where it is. */
export function lerpPoints(
  from: readonly NormPoint[],
  to: readonly NormPoint[],
  share: number,
): NormPoint[] {
  const longer = from.length > to.length ? from : to;
  return longer.map((point, index) => {
    const a = from[index];
    const b = to[index];
    return a && b ? { x: a.x + (b.x - a.x) * share, y: a.y + (b.y - a.y) * share } : point;
  });
}

/** Degrees at the vertex, at most 180. */
export function angleBetween(first: NormPoint, vertex: NormPoint, second: NormPoint): number {
  const [ux, uy] = [first.x - vertex.x, first.y - vertex.y];
  const [vx, vy] = [second.x - vertex.x, second.y - vertex.y];
  const lengths = Math.hypot(ux, uy) * Math.hypot(vx, vy);
  if (lengths === 0) return 0;
  const cosine = Math.min(1, Math.max(-1, (ux * vx + uy * vy) / lengths));
  return (Math.acos(cosine) * 180) / Math.PI;
}

/** `aspect` is the picture's width divided by its height: angles are measured as they are drawn. */
export function angleAt(annotation: Annotation, t: number, aspect = 1): number | null {
  const [first, vertex, second] = pointsAtTime(annotation, t).map(({ x, y }) => ({
    x: x * aspect,
    y,
  }));
  return first && vertex && second ? angleBetween(first, vertex, second) : null;
}

export const upsertKeyframe = (keyframes: readonly Keyframe[], keyframe: Keyframe): Keyframe[] =>
  [...keyframes.filter(({ t }) => t !== keyframe.t), keyframe].sort(byTime);
