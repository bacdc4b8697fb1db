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
// other press of one finger adds a shot. Two fingers zoom. A hand that rests on the glass means nothing:
// on Android its contact looks like a finger's, and only lasts longer.

export type Finger = Point & { id: number };

export type Press =
  | { kind: 'none' }
  /** It may still become anything. */
  | {
      kind: 'begun';
      finger: number;
      start: Point;
      at: number;
      shotId: string | null;
      /** Beside a hand that rests there a finger taps or zooms, and nothing else. */
      isBesideHand: boolean;
    }
  | { kind: 'drag'; finger: number; start: Point; shotId: string }
  | { kind: 'pinch'; zoom: Zoom; start: [Finger, Finger]; at: number }
  /** The next finger may tap; those that are down mean nothing. */
  | { kind: 'rest' }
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
/** Gloves slip. */
const SLIP_PX = 32;
/** In milliseconds. Whoever wants to drag a marker takes longer; so does a hand that rests. */
const QUICK_MS = 250;
/** Of a press that deletes, in milliseconds. */
export const DELETE_HOLD_DURATION = 800;
/** A press on a marker that lasts longer was a hold, given up early. */
const LONGEST_TAP_ON_MARKER = 500;
/** Whatever lies there longer is a resting hand; the slowest tap of a glove takes half as long. */
export const LONGEST_PRESS = 2000;
/**
 * Of the second contact of one tap, from lift to lift. A glove's comes within some 200 ms; whoever enters a tight group
 * takes 300 or more for each shot.
 */
const BOUNCE = { px: 40, ms: 250 };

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

/** Whether those that are down were there long before the finger that came now. */
function isHandResting(press: Press, fingers: readonly Finger[], now: number): boolean {
  'worklet';
  if (press.kind === 'rest') return true;
  if (press.kind === 'begun') return now - press.at >= QUICK_MS;
  if (press.kind !== 'pinch' || now - press.at < QUICK_MS) return false;
  return press.start.every((start, index) => distance(start, fingers[index]!) <= TREMBLING_PX);
}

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
  const released: TouchAction | null =
    press.kind === 'begun' && press.shotId !== null ? { kind: 'release' } : null;
  const isBesideHand =
    second !== undefined && ground.editable && isHandResting(press, fingers, now);
  if (!second || isBesideHand) {
    if (!ground.editable) return become({ kind: 'over' });
    const start = fingers[fingers.length - 1]!;
    const at = toTargetUnits(start, zoom, ground.frame);
    const shotId = shotAt(at, ground.shots, ground.markerScale, zoom, ground.frame)?.id ?? null;
    const held: TouchAction | null = shotId === null ? null : { kind: 'hold', shotId };
    return become(
      { kind: 'begun', finger: start.id, start, at: now, shotId, isBesideHand },
      isBesideHand ? released : held,
    );
  }
  // Without a zoom the other finger is a hand that rests on the glass.
  if (!ground.zoomEnabled) return { touch, action: null };
  return become(
    fingers.length === 2
      ? { kind: 'pinch', zoom, start: [first, second], at: now }
      : { kind: 'over' },
    released,
  );
}

export function fingersMoved(
  touch: TargetTouch,
  fingers: readonly Finger[],
  ground: TouchGround,
  zoom: Zoom,
  now: number,
): Answer {
  'worklet';
  const { press, lastTap } = touch;
  if (press.kind !== 'begun') return { touch, action: null };
  const { shotId, start, finger, isBesideHand } = press;
  const become = (next: Press): Answer => ({ touch: { press: next, lastTap }, action: null });
  const point = fingers.find(({ id }) => id === finger);
  const maySlip = shotId === null || isBesideHand || now - press.at < QUICK_MS;
  const isStill = !point || distance(start, point) <= (maySlip ? SLIP_PX : TREMBLING_PX);
  if (isStill) return { touch, action: null };
  if (!isBesideHand && now - press.at >= LONGEST_PRESS) {
    return { ...become({ kind: 'rest' }), action: shotId === null ? null : { kind: 'release' } };
  }
  const [first, second] = fingers;
  if (isBesideHand && ground.zoomEnabled && fingers.length === 2) {
    return become({ kind: 'pinch', zoom, start: [first!, second!], at: now });
  }
  if (shotId === null || isBesideHand) return become({ kind: 'over' });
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
  const isPress = press.kind === 'begun' || press.kind === 'drag';
  const left = isPress || press.kind === 'rest' ? 'rest' : 'over';
  const after: TargetTouch = { press: { kind: remaining > 0 ? left : 'none' }, lastTap };
  if (!isPress) return { touch: after, action: null };
  if (press.finger !== lifted.id) return { touch, action: null };

  const { start, shotId } = press;
  const held = press.kind === 'begun' ? now - press.at : 0;
  if (press.kind === 'begun' && press.isBesideHand && held >= LONGEST_TAP_ON_MARKER) {
    return { touch: after, action: null };
  }
  if (held >= LONGEST_PRESS) {
    return { touch: after, action: shotId === null ? null : { kind: 'release' } };
  }
  // The last move may have come while it could still be a slip.
  const isDrag =
    press.kind === 'drag' ||
    (!press.isBesideHand && held >= QUICK_MS && distance(start, lifted) > TREMBLING_PX);
  if (shotId !== null && isDrag) {
    const { x, y } = draggedBy(start, lifted, zoom);
    const unit = 100 / squareSide(ground.frame);
    return { touch: after, action: { kind: 'drop', shotId, x: x * unit, y: y * unit } };
  }
  if (shotId !== null && ground.canRemove && held >= LONGEST_TAP_ON_MARKER) {
    const isDelete = held >= DELETE_HOLD_DURATION;
    return { touch: after, action: isDelete ? { kind: 'delete', shotId } : { kind: 'release' } };
  }
  const { x, y } = toTargetUnits(start, zoom, ground.frame);
  // The phone's clock may have been set back since the last shot.
  const isBounce =
    lastTap !== null &&
    distance(lastTap, start) < BOUNCE.px &&
    Math.abs(now - lastTap.at) < BOUNCE.ms;
  if (isBounce || !isOnSquare({ x, y })) {
    return { touch: after, action: shotId === null ? null : { kind: 'release' } };
  }
  return {
    touch: { ...after, lastTap: { x: start.x, y: start.y, at: now } },
    action: { kind: 'tap', x, y },
  };
}
