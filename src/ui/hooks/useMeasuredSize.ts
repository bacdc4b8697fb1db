import { useCallback, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

export interface Size {
  width: number;
  height: number;
}

/** Less is no change, but rounding. */
const LEAST_CHANGE = 0.5;

/**
 * The room that a view really has, in points, also after the device was turned; null until it was
 * drawn once. `onLayout` goes to the view, whose size must not follow from what it holds.
 */
export function useMeasuredSize() {
  const [size, setSize] = useState<Size | null>(null);
  const onLayout = useCallback(({ nativeEvent }: LayoutChangeEvent) => {
    const { width, height } = nativeEvent.layout;
    setSize((held) => {
      const isChanged =
        !held ||
        Math.abs(width - held.width) > LEAST_CHANGE ||
        Math.abs(height - held.height) > LEAST_CHANGE;
      // Hidden behind another screen, it keeps its last size.
      return width > 0 && isChanged ? { width, height } : held;
    });
  }, []);
  return { size, onLayout };
}
