import { useEffect, useMemo, useRef } from 'react';
import {
  GestureStateManager,
  type GestureTouchEvent,
  useManualGesture,
} from 'react-native-gesture-handler';
import { type SharedValue, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { Shot } from '../model/shot';
import {
  isOnSquare,
  type Point,
  settled,
  shotAt,
  squareSide,
  type TargetFrame,
  toTargetUnits,
  withinBounds,
  type Zoom,
  zoomBy,
} from '../model/targetView';

/** What became of the finger that is on the target. */
type Press =
  | { kind: 'none' }
  /** It may still become anything. */
  | { kind: 'begun'; start: Point; at: number; shotId: string | null }
  | { kind: 'drag'; start: Point; shotId: string }
  | { kind: 'zoom'; start: Zoom; fingers: [Point, Point] }
  /** Whatever it does now means nothing until all fingers have left. */
  | { kind: 'over' };

/** Hands tremble, and gloves roll. */
const TREMBLING_PX = 16;
const DELETE_HOLD_DURATION = 800;
/** A press on a marker that lasts longer was a hold, given up early. */
const LONGEST_TAP_ON_MARKER = 500;
/** Of the second contact of one tap. */
const BOUNCE = { px: 40, ms: 500 };

const ZOOM_SPRING = { damping: 24, stiffness: 220 };

/** Called on the script thread. Distances and positions are in target units. */
export interface TargetTouchHandlers {
  onTap: (x: number, y: number) => void;
  /** A finger rests on a marker. */
  onHold: (shotId: string) => void;
  onLift: (shotId: string) => void;
  onDrop: (shotId: string, x: number, y: number) => void;
  onDelete: (shotId: string) => void;
  /** The finger has left the marker without any effect. */
  onRelease: () => void;
}

export interface TargetTouches {
  zoom: SharedValue<Zoom>;
  /** How far the held marker was dragged, in pixels of the target's square. */
  drag: SharedValue<Point>;
  /** All that the fingers need to know, so that a new shot needs no new recogniser. */
  settings: SharedValue<TouchSettings>;
}

interface TouchSettings {
  shots: readonly Pick<Shot, 'id' | 'position_x' | 'position_y'>[];
  frame: TargetFrame;
  markerScale: number;
  editable: boolean;
  canRemove: boolean;
  zoomEnabled: boolean;
}

export function useTargetTouchValues(settings: TouchSettings): TargetTouches {
  const touches = {
    zoom: useSharedValue<Zoom>({ scale: 1, x: 0, y: 0 }),
    drag: useSharedValue<Point>({ x: 0, y: 0 }),
    settings: useSharedValue(settings),
  };
  const { shots, frame, markerScale, editable, canRemove, zoomEnabled } = settings;
  const { settings: shared } = touches;
  useEffect(() => {
    shared.set({ shots, frame, markerScale, editable, canRemove, zoomEnabled });
  }, [shared, shots, frame, markerScale, editable, canRemove, zoomEnabled]);
  return touches;
}

/**
 * One recogniser for the whole target, whatever lies on it: a tap adds a shot, a drag moves the one
 * under the finger, a hold deletes it when the finger leaves, and two fingers zoom and move.
 */
export function useTargetGesture(
  { zoom, drag, settings }: TargetTouches,
  handlers: TargetTouchHandlers,
) {
  const press = useSharedValue<Press>({ kind: 'none' });
  const lastTap = useSharedValue({ x: 0, y: 0, at: 0 });
  const call = useStableHandlers(handlers);

  return useManualGesture({
    onTouchesDown: ({ allTouches }) => {
      'worklet';
      const { shots, frame, markerScale, editable, zoomEnabled } = settings.get();
      const before = press.get();
      const [first, second] = allTouches;
      if (!first) return;
      if (second) {
        if (before.kind === 'begun' && before.shotId) scheduleOnRN(call.onRelease);
        if (before.kind === 'drag') return;
        press.set(
          zoomEnabled && allTouches.length === 2
            ? { kind: 'zoom', start: zoom.get(), fingers: [pointOf(first), pointOf(second)] }
            : { kind: 'over' },
        );
        return;
      }
      if (!editable) return;
      const start = pointOf(first);
      const at = toTargetUnits(start, zoom.get(), frame);
      const shot = shotAt(at, shots, markerScale, zoom.get(), frame);
      press.set({ kind: 'begun', start, at: Date.now(), shotId: shot?.id ?? null });
      drag.set({ x: 0, y: 0 });
      if (shot) scheduleOnRN(call.onHold, shot.id);
    },

    onTouchesMove: ({ allTouches }) => {
      'worklet';
      const now = press.get();
      const [first, second] = allTouches;
      if (!first) return;
      const point = pointOf(first);
      const { frame } = settings.get();
      if (now.kind === 'zoom' && second) {
        const [one, other] = now.fingers;
        const finger = pointOf(second);
        const factor = distance(point, finger) / Math.max(1, distance(one, other));
        const path = { from: between(one, other), to: between(point, finger) };
        zoom.set(withinBounds(zoomBy(now.start, factor, path, frame), frame));
        return;
      }
      if (now.kind === 'begun' && distance(now.start, point) > TREMBLING_PX) {
        const { shotId, start } = now;
        press.set(shotId ? { kind: 'drag', start, shotId } : { kind: 'over' });
        if (shotId) scheduleOnRN(call.onLift, shotId);
      }
      const dragged = press.get();
      if (dragged.kind === 'drag') drag.set(movedBy(dragged.start, point, zoom.get()));
    },

    onTouchesUp: ({ allTouches, changedTouches, handlerTag }) => {
      'worklet';
      const now = press.get();
      const [finger] = changedTouches;
      // The one that left may still be counted.
      const areAllGone = allTouches.length <= changedTouches.length;
      const { frame, canRemove } = settings.get();
      if (now.kind === 'zoom') {
        const rest = settled(zoom.get(), frame);
        zoom.set(withSpring(rest, ZOOM_SPRING));
        press.set({ kind: 'over' });
      }
      if (finger && now.kind === 'drag') {
        const { x, y } = movedBy(now.start, pointOf(finger), zoom.get());
        const unit = 100 / squareSide(frame);
        scheduleOnRN(call.onDrop, now.shotId, x * unit, y * unit);
        press.set({ kind: 'over' });
      }
      if (finger && now.kind === 'begun') {
        press.set({ kind: 'over' });
        const { start, shotId } = now;
        const time = Date.now();
        const held = time - now.at;
        const isDelete = shotId !== null && canRemove && held >= DELETE_HOLD_DURATION;
        if (isDelete) scheduleOnRN(call.onDelete, shotId);
        else if (shotId) scheduleOnRN(call.onRelease);
        const isTap = !isDelete && (shotId === null || held < LONGEST_TAP_ON_MARKER);
        const { x, y } = toTargetUnits(start, zoom.get(), frame);
        const last = lastTap.get();
        const isBounce = distance(last, start) < BOUNCE.px && time - last.at < BOUNCE.ms;
        if (isTap && !isBounce && isOnSquare({ x, y })) {
          lastTap.set({ ...start, at: time });
          scheduleOnRN(call.onTap, x, y);
        }
      }
      if (areAllGone) {
        press.set({ kind: 'none' });
        GestureStateManager.fail(handlerTag);
      }
    },

    onTouchesCancel: ({ handlerTag }: GestureTouchEvent) => {
      'worklet';
      const now = press.get();
      if (now.kind === 'drag' || (now.kind === 'begun' && now.shotId)) scheduleOnRN(call.onRelease);
      if (now.kind === 'zoom') zoom.set(settled(zoom.get(), settings.get().frame));
      press.set({ kind: 'none' });
      GestureStateManager.fail(handlerTag);
    },
  });
}

/** Always the same functions, which call the latest ones. */
function useStableHandlers(handlers: TargetTouchHandlers): TargetTouchHandlers {
  const latest = useRef(handlers);
  useEffect(() => {
    latest.current = handlers;
  });
  return useMemo(
    () => ({
      onTap: (x, y) => latest.current.onTap(x, y),
      onHold: (shotId) => latest.current.onHold(shotId),
      onLift: (shotId) => latest.current.onLift(shotId),
      onDrop: (shotId, x, y) => latest.current.onDrop(shotId, x, y),
      onDelete: (shotId) => latest.current.onDelete(shotId),
      onRelease: () => latest.current.onRelease(),
    }),
    [],
  );
}

function pointOf({ x, y }: Point): Point {
  'worklet';
  return { x, y };
}

function distance(one: Point, other: Point): number {
  'worklet';
  return Math.hypot(one.x - other.x, one.y - other.y);
}

function between(one: Point, other: Point): Point {
  'worklet';
  return { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 };
}

/** The marker stays under the finger at any zoom. */
function movedBy(start: Point, point: Point, { scale }: Zoom): Point {
  'worklet';
  const shown = Math.max(1, scale);
  return { x: (point.x - start.x) / shown, y: (point.y - start.y) / shown };
}
