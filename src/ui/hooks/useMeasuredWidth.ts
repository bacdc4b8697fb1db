import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/**
 * The width that a view really has, in points; 0 until it was drawn once. The window's is another
 * one beside the tab bar of a tablet and inside a list's margins. `onLayout` goes to the view.
 */
export function useMeasuredWidth() {
  const [width, setWidth] = useState(0);
  const onLayout = ({ nativeEvent }: LayoutChangeEvent) => setWidth(nativeEvent.layout.width);
  return { width, onLayout };
}
