export interface ImagePoint {
  x: number;
  y: number;
}

/** Of one outline, in pixels. */
export interface ContourMetrics {
  /** The mean of its corners. */
  centroidX: number;
  centroidY: number;
  area: number;
  perimeter: number;
  /** 1 for a circle, less for everything else. */
  circularity: number;
  /** Of the circle with the same area. */
  radius: number;
  bbox: { x: number; y: number; width: number; height: number };
  pointCount: number;
}

/** Each corner with the next, and the last with the first. */
const sides = (points: readonly ImagePoint[]) =>
  points.map((from, index) => [from, points[(index + 1) % points.length]!] as const);

export function polygonArea(points: readonly ImagePoint[]): number {
  const doubled = sides(points).reduce((sum, [a, b]) => sum + a.x * b.y - b.x * a.y, 0);
  return points.length < 3 ? 0 : Math.abs(doubled) / 2;
}

export const polygonPerimeter = (points: readonly ImagePoint[]) =>
  sides(points).reduce((sum, [a, b]) => sum + Math.hypot(b.x - a.x, b.y - a.y), 0);

export function centroid(points: readonly ImagePoint[]): ImagePoint {
  const count = points.length || 1;
  const sum = (axis: 'x' | 'y') => points.reduce((total, point) => total + point[axis], 0);
  return { x: sum('x') / count, y: sum('y') / count };
}

export function boundingBox(points: readonly ImagePoint[]): ContourMetrics['bbox'] {
  if (points.length === 0) return { x: 0, y: 0, width: 0, height: 0 };
  const least = { x: Number.POSITIVE_INFINITY, y: Number.POSITIVE_INFINITY };
  const most = { x: Number.NEGATIVE_INFINITY, y: Number.NEGATIVE_INFINITY };
  // A ring may have more corners than a call takes arguments.
  for (const { x, y } of points) {
    least.x = Math.min(least.x, x);
    least.y = Math.min(least.y, y);
    most.x = Math.max(most.x, x);
    most.y = Math.max(most.y, y);
  }
  return { ...least, width: most.x - least.x, height: most.y - least.y };
}

export function contourMetrics(points: readonly ImagePoint[]): ContourMetrics {
  const { x: centroidX, y: centroidY } = centroid(points);
  const area = polygonArea(points);
  const perimeter = polygonPerimeter(points);
  return {
    centroidX,
    centroidY,
    area,
    perimeter,
    circularity: perimeter === 0 ? 0 : Math.min(1, (4 * Math.PI * area) / perimeter ** 2),
    radius: Math.sqrt(area / Math.PI),
    bbox: boundingBox(points),
    pointCount: points.length,
  };
}

export const analyzeContours = (contours: readonly ImagePoint[][]) => contours.map(contourMetrics);
