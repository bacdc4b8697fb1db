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

/** Over the picture a drag scrubs, the finer the further down the finger is. */
export function useFrameGestures(wanted: Wanted) {
  const { controller, width, isDrawing, onScrub, onTap, onTwoFingerTap } = wanted;
  const { index, navRange } = controller;
  const [tierLabel, setTierLabel] = useState<string | null>(null);
  const touch = useRef({ x: 0, y: 0, at: 0, fingers: 0, isDrag: false, share: 0 }).current;

  const begin = ({ nativeEvent }: GestureResponderEvent) => {
    touch.x = nativeEvent.pageX;
    touch.y = nativeEvent.pageY;
    touch.at = Date.now();
    touch.fingers = nativeEvent.touches.length;
    touch.isDrag = false;
  };
  const move = ({ nativeEvent }: GestureResponderEvent) => {
    touch.fingers = Math.max(touch.fingers, nativeEvent.touches.length);
    if (touch.fingers > 1 || isDrawing) return;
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
      if (touch.fingers > 1) onTwoFingerTap?.();
      else if (!isDrawing) onTap();
    }
  };

  const gestures = {
    onStartShouldSetResponder: () => !isDrawing,
    // The second finger takes the touch from whatever draws.
    onStartShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) =>
      nativeEvent.touches.length > 1,
    onResponderTerminationRequest: () => !touch.isDrag,
    onResponderGrant: begin,
    onResponderMove: move,
    onResponderRelease: end,
    // The page scrolls instead: that was no tap.
    onResponderTerminate: () => touch.isDrag && end(),
  };
  return { gestures, tierLabel };
}
