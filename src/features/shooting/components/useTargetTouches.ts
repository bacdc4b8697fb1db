import { useEffect, useMemo } from 'react';
import { GestureStateManager, useManualGesture } from 'react-native-gesture-handler';
import { type SharedValue, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { isOtherButton } from '@/platform/mouseButton';
import { touchTime } from '@/platform/touchTime';
import {
  distance,
  draggedBy,
  type Finger,
  fingerLifted,
  fingersDown,
  fingersMoved,
  type TouchAction,
  type TouchGround,
  untouched,
} from '../model/targetTouch';
import {
  notZoomed,
  type Point,
  settled,
  withinBounds,
  type Zoom,
  zoomBy,
} from '../model/targetView';

const ZOOM_SPRING = { damping: 24, stiffness: 220 };

export interface TargetTouches {
  zoom: SharedValue<Zoom>;
  /** How far the held marker was dragged, in pixels of the target's square. */
  drag: SharedValue<Point>;
  /** All that the fingers need to know, so that a new shot needs no new recogniser. */
  ground: SharedValue<TouchGround>;
}

export function useTargetTouchValues(now: TouchGround): TargetTouches {
  const zoom = useSharedValue<Zoom>(notZoomed);
  const drag = useSharedValue<Point>({ x: 0, y: 0 });
  const ground = useSharedValue(now);
  const { shots, frame, markerScale, editable, canRemove, zoomEnabled } = now;
  useEffect(() => {
    ground.set({ shots, frame, markerScale, editable, canRemove, zoomEnabled });
  }, [ground, shots, frame, markerScale, editable, canRemove, zoomEnabled]);
  return useMemo(() => ({ zoom, drag, ground }), [zoom, drag, ground]);
}

/** One recogniser for the whole target, whatever lies on it. */
export function useTargetGesture(
  { zoom, drag, ground }: TargetTouches,
  /** Called on the script thread. */
  onAction: (action: TouchAction) => void,
) {
  const touch = useSharedValue(untouched);

  return useManualGesture({
    onTouchesDown: ({ allTouches }) => {
      'worklet';
      if (isOtherButton()) return;
      const fingers = allTouches.map(fingerOf);
      const next = fingersDown(touch.get(), fingers, ground.get(), zoom.get(), touchTime());
      if (next.touch.press.kind === 'begun') drag.set({ x: 0, y: 0 });
      touch.set(next.touch);
      if (next.action) scheduleOnRN(onAction, next.action);
    },

    onTouchesMove: ({ allTouches }) => {
      'worklet';
      const fingers = allTouches.map(fingerOf);
      const next = fingersMoved(touch.get(), fingers, ground.get(), zoom.get(), touchTime());
      const { press } = next.touch;
      const [first, second] = fingers;
      if (press.kind === 'pinch' && first && second) {
        const [one, other] = press.start;
        const factor = distance(first, second) / Math.max(1, distance(one, other));
        const path = { from: between(one, other), to: between(first, second) };
        const { frame } = ground.get();
        zoom.set(withinBounds(zoomBy(press.zoom, factor, path, frame), frame));
      }
      if (press.kind === 'drag') {
        const finger = fingers.find(({ id }) => id === press.finger);
        if (finger) drag.set(draggedBy(press.start, finger, zoom.get()));
      }
      if (next.touch !== touch.get()) touch.set(next.touch);
      if (next.action) scheduleOnRN(onAction, next.action);
    },

    onTouchesUp: ({ allTouches, changedTouches, handlerTag }) => {
      'worklet';
      const [lifted] = changedTouches;
      if (!lifted) return;
      if (touch.get().press.kind === 'pinch') {
        zoom.set(withSpring(settled(zoom.get(), ground.get().frame), ZOOM_SPRING));
      }
      // The one that left may still be among them.
      const remaining = allTouches.filter(({ id }) => id !== lifted.id).length;
      const finger = fingerOf(lifted);
      const next = fingerLifted(
        touch.get(),
        finger,
        remaining,
        ground.get(),
        zoom.get(),
        touchTime(),
      );
      touch.set(next.touch);
      if (next.action) scheduleOnRN(onAction, next.action);
      if (remaining === 0) GestureStateManager.fail(handlerTag);
    },

    onTouchesCancel: ({ handlerTag }) => {
      'worklet';
      const { press, lastTap } = touch.get();
      if (press.kind === 'pinch') zoom.set(settled(zoom.get(), ground.get().frame));
      if (press.kind === 'begun' || press.kind === 'drag') {
        scheduleOnRN(onAction, { kind: 'release' });
      }
      touch.set({ press: { kind: 'none' }, lastTap });
      GestureStateManager.fail(handlerTag);
    },
  });
}

function fingerOf({ id, x, y }: Finger): Finger {
  'worklet';
  return { id, x, y };
}

function between(one: Point, other: Point): Point {
  'worklet';
  return { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 };
}
