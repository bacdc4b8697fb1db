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
/** So far fingers slip that tap. */
const SLIP = 12;

/** Over the picture a drag scrubs, the finer the further down the finger is. */
export function useFrameGestures(wanted: Wanted) {
  const { controller, width, isDrawing, onScrub, onTap, onTwoFingerTap } = wanted;
  const { index, navRange } = controller;
  const [tierLabel, setTierLabel] = useState<string | null>(null);
  const touch = useRef({
    x: 0,
    y: 0,
    at: 0,
    /** Where each came down. */
    fingers: new Map<number, { pageX: number; pageY: number }>(),
    hasSlipped: false,
    isDrag: false,
    share: 0,
  }).current;

  const follow = ({ nativeEvent: { touches } }: GestureResponderEvent) => {
    for (const { identifier, pageX, pageY } of touches) {
      const start = touch.fingers.get(identifier);
      if (!start) touch.fingers.set(identifier, { pageX, pageY });
      else if (Math.hypot(pageX - start.pageX, pageY - start.pageY) > SLIP) touch.hasSlipped = true;
    }
  };
  const begin = (event: GestureResponderEvent) => {
    const { nativeEvent } = event;
    touch.x = nativeEvent.pageX;
    touch.y = nativeEvent.pageY;
    touch.at = Date.now();
    touch.fingers.clear();
    touch.hasSlipped = false;
    touch.isDrag = false;
    follow(event);
  };
  const move = (event: GestureResponderEvent) => {
    const { nativeEvent } = event;
    follow(event);
    if (touch.fingers.size > 1 || isDrawing) return;
    const [dx, dy] = [nativeEvent.pageX - touch.x, nativeEvent.pageY - touch.y];
    if (!touch.isDrag) {
      if (Math.hypot(dx, dy) < DRAG_START) return;
      touch.isDrag = true;
      touch.share = frameToScrubInRange(index, navRange);
      onScrub(true);
    }
    setTierLabel(fineScrubTierLabel(dy));
    controller.goTo(dragToFrame(touch.share, dx, width, fineScrubFactor(dy), navRange));
  };
  const end = () => {
    if (touch.isDrag) {
      setTierLabel(null);
      onScrub(false);
    } else if (Date.now() - touch.at < TAP_LIMIT_MS) {
      if (touch.fingers.size < 2) {
        if (!isDrawing) onTap();
      } else if (!touch.hasSlipped) onTwoFingerTap?.();
    }
  };

  const gestures = {
    onStartShouldSetResponder: () => !isDrawing,
    // The second finger takes the touch from whatever draws.
    onStartShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) =>
      nativeEvent.touches.length > 1,
    onResponderTerminationRequest: () => !touch.isDrag,
    onResponderGrant: begin,
    // Another finger, which may rest.
    onResponderStart: follow,
    onResponderMove: move,
    onResponderRelease: end,
    // The page scrolls instead: that was no tap.
    onResponderTerminate: () => touch.isDrag && end(),
  };
  return { gestures, tierLabel };
}
