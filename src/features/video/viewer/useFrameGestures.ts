import { useRef, useState } from 'react';
import type { GestureResponderEvent } from 'react-native';
import type { FrameController } from '../engine/useFrameSource';
import { frameToScrubInRange } from '../model/frameClock';
import { dragToFrame, fineScrubFactor, fineScrubTierLabel } from '../model/viewerSettings';

interface Wanted {
  controller: FrameController;
  /** Of the picture's place, in points. */
  width: number;
  /** Touches draw, and neither scrub nor count as taps. */
  isDrawing: boolean;
  onScrub: (isScrubbing: boolean) => void;
  onTap: () => void;
  onTwoFingerTap?: () => void;
}

/** So far a finger goes before it scrubs. */
const DRAG_START = 6;
const TAP_LIMIT_MS = 500;
/** Two fingers that tap come within this time. One that has been there for longer rests. */
const TOGETHER_MS = 250;
/** So far fingers slip that tap. */
const SLIP = 12;

/**
 * Over the picture a drag scrubs, the finer the further down the finger is. `drags` belong around `taps`: they take
 * the touch over once it goes sideways, and until then the page may scroll.
 */
export function useFrameGestures(wanted: Wanted) {
  const { controller, width, isDrawing, onScrub, onTap, onTwoFingerTap } = wanted;
  const { index, navRange } = controller;
  const [tierLabel, setTierLabel] = useState<string | null>(null);
  const touch = useRef({
    x: 0,
    y: 0,
    at: 0,
    /** When the first of several fingers came. */
    firstAt: 0,
    /** Where each came down. */
    fingers: new Map<number, { pageX: number; pageY: number }>(),
    hasSlipped: false,
    /** On the picture, not on a button that lies there. */
    isOnPicture: false,
    /** Of the frame at which the drag began. */
    share: 0,
  }).current;

  const follow = ({ nativeEvent: { touches } }: GestureResponderEvent) => {
    for (const { identifier, pageX, pageY } of touches) {
      const start = touch.fingers.get(identifier);
      if (!start) touch.fingers.set(identifier, { pageX, pageY });
      else if (Math.hypot(pageX - start.pageX, pageY - start.pageY) > SLIP) touch.hasSlipped = true;
    }
  };
  const taps = {
    onStartShouldSetResponder: () => !isDrawing,
    // The second finger takes the touch from whatever draws, which may refuse.
    onStartShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) => {
      const { touches, changedTouches } = nativeEvent;
      if (touches.length === changedTouches.length) touch.firstAt = Date.now();
      return touches.length > 1 && Date.now() - touch.firstAt < TOGETHER_MS;
    },
    onResponderGrant: (event: GestureResponderEvent) => {
      touch.x = event.nativeEvent.pageX;
      touch.y = event.nativeEvent.pageY;
      touch.at = Date.now();
      touch.fingers.clear();
      touch.hasSlipped = false;
      touch.isOnPicture = true;
      follow(event);
    },
    // Another finger, which may rest.
    onResponderStart: follow,
    onResponderMove: follow,
    onResponderRelease: () => {
      touch.isOnPicture = false;
      if (touch.hasSlipped || Date.now() - touch.at >= TAP_LIMIT_MS) return;
      if (touch.fingers.size > 1) onTwoFingerTap?.();
      else if (!isDrawing) onTap();
    },
    onResponderTerminate: () => {
      touch.isOnPicture = false;
    },
  };

  const endDrag = () => {
    setTierLabel(null);
    onScrub(false);
  };
  const drags = {
    onMoveShouldSetResponder: ({ nativeEvent }: GestureResponderEvent) =>
      touch.isOnPicture &&
      !isDrawing &&
      touch.fingers.size === 1 &&
      Math.abs(nativeEvent.pageX - touch.x) >= DRAG_START,
    onResponderTerminationRequest: () => false,
    onResponderGrant: () => {
      touch.share = frameToScrubInRange(index, navRange);
      onScrub(true);
      // Keeps Android from scrolling the page once the finger strays up or down.
      return true;
    },
    onResponderMove: ({ nativeEvent }: GestureResponderEvent) => {
      if (nativeEvent.touches.length > 1) return;
      const [dx, dy] = [nativeEvent.pageX - touch.x, nativeEvent.pageY - touch.y];
      setTierLabel(fineScrubTierLabel(dy));
      controller.goTo(dragToFrame(touch.share, dx, width, fineScrubFactor(dy), navRange));
    },
    onResponderRelease: endDrag,
    onResponderTerminate: endDrag,
  };
  return { taps, drags, tierLabel };
}
