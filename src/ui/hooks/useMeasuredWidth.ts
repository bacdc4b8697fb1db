import { useCallback, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** Less is no change, but rounding. */
const LEAST_CHANGE = 0.5;

/**
 * The width that a view really has, in points; the initial one until it was drawn once. The window's
 * is another one beside the tab bar of a tablet and inside a list's margins. `onLayout` goes to the
 * view; hidden, it keeps its last width.
 */
export function useMeasuredWidth(initialWidth = 0) {
  const [width, setWidth] = useState(initialWidth);
  const onLayout = useCallback(({ nativeEvent }: LayoutChangeEvent) => {
    const measured = nativeEvent.layout.width;
    setWidth((held) =>
      measured > 0 && Math.abs(measured - held) > LEAST_CHANGE ? measured : held,
    );
  }, []);
  return { width, onLayout };
}
