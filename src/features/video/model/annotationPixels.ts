import type { NormPoint } from './videoProject';

export const denormalize = ({ x, y }: NormPoint, width: number, height: number) => ({
  x: x * width,
  y: y * height,
});

export const pointRadius = (strokeWidth: number) => Math.max(4, 2.5 * strokeWidth);

/** Beside the vertex of an angle, else beside the first point. */
export function labelAnchor(
  points: readonly NormPoint[],
  width: number,
  height: number,
  offset = 8,
) {
  const anchor = points.length >= 3 ? points[1] : points[0];
  if (!anchor) return null;
  const { x, y } = denormalize(anchor, width, height);
  return { x: x + offset, y: y - offset };
}

export const toFreehandPath = (points: readonly NormPoint[], width: number, height: number) =>
  points
    .map((point, index) => {
      const { x, y } = denormalize(point, width, height);
      return `${index === 0 ? 'M' : 'L'} ${x} ${y}`;
    })
    .join(' ');

export const toPolylinePoints = (points: readonly NormPoint[], width: number, height: number) =>
  points
    .map((point) => {
      const { x, y } = denormalize(point, width, height);
      return `${x},${y}`;
    })
    .join(' ');
