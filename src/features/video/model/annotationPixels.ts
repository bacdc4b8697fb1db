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

/** Of a bold letter, in shares of the text's size; few texts have wide ones alone. */
const LETTER_WIDTH = 0.62;

/** Where a text begins, and how large it is, so that all of it lies on the picture. */
export function keptOnPicture(
  { x, y }: { x: number; y: number },
  { text, size: wanted }: { text: string; size: number },
  width: number,
  height: number,
) {
  const size = Math.min(wanted, width / (LETTER_WIDTH * text.length));
  return {
    size,
    x: Math.max(0, Math.min(x, width - LETTER_WIDTH * size * text.length)),
    // Letters reach below the line, and their marks above the others.
    y: Math.min(Math.max(y, size * 1.1), height - size * 0.3),
  };
}

/** Of a label on the screen, in points. */
export const LABEL_SIZE = 16;

/** From where a label begins to where it ends, through the middle of its letters. */
export function labelLine(
  text: string,
  points: readonly NormPoint[],
  width: number,
  height: number,
) {
  const anchor = labelAnchor(points, width, height);
  if (!anchor) return [];
  const { x, y, size } = keptOnPicture(anchor, { text, size: LABEL_SIZE }, width, height);
  const middle = y - size / 3;
  return [
    { x, y: middle },
    { x: x + LETTER_WIDTH * size * text.length, y: middle },
  ];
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
