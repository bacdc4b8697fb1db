import { useCallback, useEffect, useRef, useState } from 'react';
import { useAnimatedReaction, useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { counterScale, notZoomed, withinBounds } from '../model/targetView';
import type { TargetTouches } from './useTargetTouches';

const ZOOM_RESET_MS = 220;

/** What the target's zoom changes on the screen. */
export function useTargetZoom({ zoom, ground }: TargetTouches, resetKey: unknown) {
  const [isZoomed, setIsZoomed] = useState(false);
  const [markerZoom, setMarkerZoom] = useState(1);
  useAnimatedReaction(
    () => zoom.get().scale > 1.01,
    (isNow, before) => {
      if (isNow !== (before ?? false)) scheduleOnRN(setIsZoomed, isNow);
    },
  );
  // In steps: a marker that grows with each frame of a pinch would cost more than it shows.
  useAnimatedReaction(
    () => Math.round(counterScale(zoom.get().scale) * 20) / 20,
    (now, before) => {
      if (now !== (before ?? 1)) scheduleOnRN(setMarkerZoom, now);
    },
  );
  const layerStyle = useAnimatedStyle(() => {
    const { scale, x, y } = withinBounds(zoom.get(), ground.get().frame);
    return { transform: [{ translateX: x }, { translateY: y }, { scale }] };
  });
  const resetZoom = useCallback(() => {
    zoom.set(withTiming(notZoomed, { duration: ZOOM_RESET_MS }));
  }, [zoom]);
  const shownKey = useRef(resetKey);
  useEffect(() => {
    if (Object.is(shownKey.current, resetKey)) return;
    shownKey.current = resetKey;
    resetZoom();
  }, [resetKey, resetZoom]);
  return { isZoomed, markerZoom, layerStyle, resetZoom };
}
