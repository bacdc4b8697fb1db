import type { Shot } from './shot';

// How the square that a target is drawn in lies on the screen, and what is under a finger. Positions
// on the screen are pixels from the top left corner of the drawn component.

// A type and no interface, or it could not be animated.
export type Point = {
  x: number;
  y: number;
};

/** The drawn component: a square in its middle holds the target. */
export interface TargetFrame {
  width: number;
  height: number;
}

/** The square is scaled about its middle and then moved. */
export type Zoom = Point & { scale: number };

export const notZoomed: Zoom = { scale: 1, x: 0, y: 0 };

export const MAX_ZOOM = 3;
const SMALLEST_PINCH = 0.85;
const LARGEST_PINCH = 1.15 * MAX_ZOOM;
/** On the zoomed target a marker hardly grows, so that the shots under it come apart. */
const ZOOM_COUNTER_EXPONENT = 0.8;

/** At a scale of 1, about the point where the shot is. */
const MARKER_REACH = { left: 26, right: 26, above: 30, below: 22 };

export function squareSide({ width, height }: TargetFrame): number {
  'worklet';
  return Math.min(width, height);
}

export function clamp(value: number, least: number, most: number): number {
  'worklet';
  return Math.min(most, Math.max(least, value));
}

export function counterScale(scale: number): number {
  'worklet';
  return Math.max(1, scale) ** -ZOOM_COUNTER_EXPONENT;
}

/** The zoomed target always covers its square. */
export function withinBounds(zoom: Zoom, frame: TargetFrame): Zoom {
  'worklet';
  const most = Math.max(0, ((zoom.scale - 1) * squareSide(frame)) / 2);
  return { scale: zoom.scale, x: clamp(zoom.x, -most, most), y: clamp(zoom.y, -most, most) };
}

/** What was under `from` is under `to` afterwards, `factor` times as large as before. */
export function zoomBy(
  before: Zoom,
  factor: number,
  { from, to }: { from: Point; to: Point },
  frame: TargetFrame,
): Zoom {
  'worklet';
  const scale = clamp(before.scale * factor, SMALLEST_PINCH, LARGEST_PINCH);
  const ratio = scale / before.scale;
  const middle = { x: frame.width / 2, y: frame.height / 2 };
  return {
    scale,
    x: to.x - middle.x - (from.x - middle.x - before.x) * ratio,
    y: to.y - middle.y - (from.y - middle.y - before.y) * ratio,
  };
}

/** Where a zoom comes to rest when the fingers have left. */
export function settled(zoom: Zoom, frame: TargetFrame): Zoom {
  'worklet';
  return withinBounds({ ...zoom, scale: clamp(zoom.scale, 1, MAX_ZOOM) }, frame);
}

/** Percent of the square's side, as shots are stored. */
export function toTargetUnits(point: Point, zoom: Zoom, frame: TargetFrame): Point {
  'worklet';
  const side = squareSide(frame);
  const shown = withinBounds(zoom, frame);
  const percent = (position: number, length: number, moved: number) =>
    ((position - length / 2 - moved) / shown.scale / side) * 100 + 50;
  return {
    x: percent(point.x, frame.width, shown.x),
    y: percent(point.y, frame.height, shown.y),
  };
}

export function isOnSquare({ x, y }: Point): boolean {
  'worklet';
  return x >= 0 && x <= 100 && y >= 0 && y <= 100;
}

/** Farther out nobody could touch a marker again. In target units. */
export function withinSight({ x, y }: Point, { width, height }: TargetFrame): Point {
  const unit = 50 / squareSide({ width, height });
  return {
    x: clamp(x, 50 - width * unit, 50 + width * unit),
    y: clamp(y, 50 - height * unit, 50 + height * unit),
  };
}

type PlacedShot = Pick<Shot, 'id' | 'position_x' | 'position_y'>;

/** The shot whose marker is under the point; the nearest where markers lie over each other. */
export function shotAt<Placed extends PlacedShot>(
  point: Point,
  shots: readonly Placed[],
  markerScale: number,
  zoom: Zoom,
  frame: TargetFrame,
): Placed | null {
  'worklet';
  const unit = 100 / squareSide(frame);
  const reach = markerScale * counterScale(zoom.scale) * unit;
  let nearest: Placed | null = null;
  let least = Number.POSITIVE_INFINITY;
  for (const shot of shots) {
    const x = point.x - shot.position_x;
    const y = point.y - shot.position_y;
    const isInBox =
      x >= -MARKER_REACH.left * reach &&
      x <= MARKER_REACH.right * reach &&
      y >= -MARKER_REACH.above * reach &&
      y <= MARKER_REACH.below * reach;
    const distance = Math.hypot(x, y);
    if (isInBox && distance < least) {
      nearest = shot;
      least = distance;
    }
  }
  return nearest;
}
