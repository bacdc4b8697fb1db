import { type ReactNode, useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useResponsive } from '@/ui/responsive';
import { cancelPress } from '@/ui/swipe/browserTouches';
import { keptWithin, type PanelRect, panelBounds, type Size } from './panelBounds';
import { type PanelOffset, panelOffsets } from './panelOffsets';

interface Props {
  /** The panel's place is remembered under it. */
  panelId: string;
  /** Its place in the layout before it is dragged. */
  style?: StyleProp<ViewStyle>;
  /** What it floats over. */
  containerSize: Size;
  /** The part above the children that alone can be dragged; without it the whole panel can. */
  handle?: ReactNode;
  children?: ReactNode;
}

/** Lies over the target wherever the coach has left it. */
export function DraggablePanel({ panelId, style, containerSize, handle, children }: Props) {
  const window = useResponsive();
  const [rect, setRect] = useState<PanelRect | null>(null);
  const bounds = panelBounds(rect, containerSize, window);
  const offset = useSharedValue<PanelOffset>({ x: 0, y: 0 });
  const start = useSharedValue<PanelOffset>({ x: 0, y: 0 });
  const finger = useSharedValue<PanelOffset>({ x: 0, y: 0 });
  const isLoaded = useStoredOffset(panelId, (stored) => offset.set(stored));
  const save = (moved: PanelOffset) => void panelOffsets.set(panelId, moved);

  const pan = usePanGesture({
    enabled: isLoaded,
    activeOffsetX: [-DRAG_DISTANCE, DRAG_DISTANCE],
    activeOffsetY: [-DRAG_DISTANCE, DRAG_DISTANCE],
    shouldCancelWhenOutside: false,
    onBegin: ({ absoluteX, absoluteY }) => {
      'worklet';
      finger.set({ x: absoluteX, y: absoluteY });
    },
    onActivate: () => {
      'worklet';
      start.set(keptWithin(offset.get(), bounds));
      scheduleOnRN(cancelPress);
    },
    onUpdate: ({ absoluteX, absoluteY }) => {
      'worklet';
      // The gesture's own distance begins only where it was recognised.
      const x = start.get().x + absoluteX - finger.get().x;
      const y = start.get().y + absoluteY - finger.get().y;
      offset.set(keptWithin({ x, y }, bounds));
    },
    onDeactivate: () => {
      'worklet';
      const { x, y } = offset.get();
      const hasMoved = Math.abs(x - start.get().x) > 1 || Math.abs(y - start.get().y) > 1;
      if (hasMoved) scheduleOnRN(save, { x, y });
    },
  });
  const moved = useAnimatedStyle(() => {
    const { x, y } = keptWithin(offset.get(), bounds);
    return { transform: [{ translateX: x }, { translateY: y }] };
  });

  return (
    <Animated.View
      style={[style, moved, !isLoaded && styles.unplaced]}
      onLayout={({ nativeEvent: { layout } }) => setRect(layout)}
    >
      <GestureDetector gesture={pan}>
        <View>{handle ?? children}</View>
      </GestureDetector>
      {handle !== undefined && children}
    </Animated.View>
  );
}

const DRAG_DISTANCE = 8;

/** Whether the panel's stored place was read; until then it can't be dragged. */
function useStoredOffset(panelId: string, apply: (offset: PanelOffset) => void): boolean {
  const [loadedId, setLoadedId] = useState<string>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: read once for each panel
  useEffect(() => {
    let isCurrent = true;
    void panelOffsets.get(panelId).then((stored) => {
      if (!isCurrent) return;
      if (stored) apply(stored);
      setLoadedId(panelId);
    });
    return () => {
      isCurrent = false;
    };
  }, [panelId]);
  return loadedId === panelId;
}

// Rather a moment late than jumping to its place.
const styles = StyleSheet.create({ unplaced: { opacity: 0 } });
