import type { Shot } from './shot';
import {
  isOnSquare,
  type Point,
  shotAt,
  squareSide,
  type TargetFrame,
  toTargetUnits,
  type Zoom,
} from './targetView';

// What fingers on the target mean. A hold on a marker deletes its shot, a drag moves it, and every
// other press of one finger adds a shot. Two fingers zoom.

export type Finger = Point & { id: number };

export type Press =
  | { kind: 'none' }
  /** It may still become anything. */
  | { kind: 'begun'; finger: number; start: Point; at: number; shotId: string | null }
  | { kind: 'drag'; finger: number; start: Point; shotId: string }
  | { kind: 'pinch'; zoom: Zoom; start: [Finger, Finger] }
  /** Whatever it does now means nothing until all fingers have left. */
  | { kind: 'over' };

export type TargetTouch = {
  press: Press;
  lastTap: (Point & { at: number }) | null;
};

/** Distances and positions are in target units. */
export type TouchAction =
  | { kind: 'tap'; x: number; y: number }
  /** A finger has come down on a marker. */
  | { kind: 'hold'; shotId: string }
  | { kind: 'lift'; shotId: string }
  | { kind: 'drop'; shotId: string; x: number; y: number }
  | { kind: 'delete'; shotId: string }
  /** The finger has let the marker go without any effect. */
  | { kind: 'release' };

/** What lies under the fingers. */
export interface TouchGround {
  shots: readonly Pick<Shot, 'id' | 'position_x' | 'position_y'>[];
  frame: TargetFrame;
  markerScale: number;
  editable: boolean;
  canRemove: boolean;
  zoomEnabled: boolean;
}

export const untouched: TargetTouch = { press: { kind: 'none' }, lastTap: null };

/** Hands tremble. */
const TREMBLING_PX = 16;
/** Gloves slip. Beside the markers a moving finger could mean nothing else than a tap. */
const SLIP_PX = 32;
/** Of a press that deletes, in milliseconds. */
export const DELETE_HOLD_DURATION = 800;
/** A press on a marker that lasts longer was a hold, given up early. */
const LONGEST_TAP_ON_MARKER = 500;
/** Of the second contact of one tap. */
const BOUNCE = { px: 40, ms: 500 };

// A worklet can only call functions that stand above it.

/** In pixels of the unzoomed square, so that a marker stays under its finger at any zoom. */
export function draggedBy(start: Point, point: Point, { scale }: Zoom): Point {
  'worklet';
  const shown = Math.max(1, scale);
  return { x: (point.x - start.x) / shown, y: (point.y - start.y) / shown };
}

export function distance(one: Point, other: Point): number {
  'worklet';
  return Math.hypot(one.x - other.x, one.y - other.y);
}

type Answer = { touch: TargetTouch; action: TouchAction | null };

/** `fingers` are all that are down, in the order in which they came. */
export function fingersDown(
  touch: TargetTouch,
  fingers: readonly Finger[],
  ground: TouchGround,
  zoom: Zoom,
  now: number,
): Answer {
  'worklet';
  const { press, lastTap } = touch;
  const [first, second] = fingers;
  const become = (next: Press, action: TouchAction | null = null): Answer => ({
    touch: { press: next, lastTap },
    action,
  });
  if (!first || press.kind === 'drag') return { touch, action: null };
  if (!second) {
    if (!ground.editable) return become({ kind: 'over' });
    const at = toTargetUnits(first, zoom, ground.frame);
    const shotId = shotAt(at, ground.shots, ground.markerScale, zoom, ground.frame)?.id ?? null;
    return become(
      { kind: 'begun', finger: first.id, start: first, at: now, shotId },
      shotId === null ? null : { kind: 'hold', shotId },
    );
  }
  // Without a zoom the other finger is a hand that rests on the glass.
  if (!ground.zoomEnabled) return { touch, action: null };
  const wasHeld = press.kind === 'begun' && press.shotId !== null;
  return become(
    fingers.length === 2 ? { kind: 'pinch', zoom, start: [first, second] } : { kind: 'over' },
    wasHeld ? { kind: 'release' } : null,
  );
}

export function fingersMoved(touch: TargetTouch, fingers: readonly Finger[]): Answer {
  'worklet';
  const { press, lastTap } = touch;
  if (press.kind !== 'begun') return { touch, action: null };
  const { shotId, start, finger } = press;
  const point = fingers.find(({ id }) => id === finger);
  const isStill = !point || distance(start, point) <= (shotId === null ? SLIP_PX : TREMBLING_PX);
  if (isStill) return { touch, action: null };
  if (shotId === null) return { touch: { press: { kind: 'over' }, lastTap }, action: null };
  return {
    touch: { press: { kind: 'drag', finger, start, shotId }, lastTap },
    action: { kind: 'lift', shotId },
  };
}

/** `remaining` counts the fingers that are still down. */
export function fingerLifted(
  touch: TargetTouch,
  lifted: Finger,
  remaining: number,
  ground: TouchGround,
  zoom: Zoom,
  now: number,
): Answer {
  'worklet';
  const { press, lastTap } = touch;
  const after: TargetTouch = { press: { kind: remaining > 0 ? 'over' : 'none' }, lastTap };
  if (press.kind === 'drag' && press.finger === lifted.id) {
    const { x, y } = draggedBy(press.start, lifted, zoom);
    const unit = 100 / squareSide(ground.frame);
    return {
      touch: after,
      action: { kind: 'drop', shotId: press.shotId, x: x * unit, y: y * unit },
    };
  }
  if (press.kind === 'drag') return { touch, action: null };
  if (press.kind !== 'begun') return { touch: after, action: null };
  if (press.finger !== lifted.id) return { touch, action: null };

  const { start, shotId } = press;
  const held = now - press.at;
  if (shotId !== null && ground.canRemove && held >= LONGEST_TAP_ON_MARKER) {
    const isDelete = held >= DELETE_HOLD_DURATION;
    return { touch: after, action: isDelete ? { kind: 'delete', shotId } : { kind: 'release' } };
  }
  const { x, y } = toTargetUnits(start, zoom, ground.frame);
  const isBounce =
    lastTap !== null && distance(lastTap, start) < BOUNCE.px && now - lastTap.at < BOUNCE.ms;
  if (isBounce || !isOnSquare({ x, y })) {
    return { touch: after, action: shotId === null ? null : { kind: 'release' } };
  }
  return {
    touch: { ...after, lastTap: { x: start.x, y: start.y, at: now } },
    action: { kind: 'tap', x, y },
  };
}
