import { useRef, useState } from 'react';
import type { ScrollViewInstance } from 'react-native';
import type { PointValues } from './ChartTooltip';

export interface PointPicking {
  /** What a point or column stands for: shown where it is touched, and said. */
  valuesAt: (index: number) => PointValues;
  /** For a chart that shows the picked point in a place of its own; without it a tooltip does. */
  onPick?: (index: number | null) => void;
  /** Goes with `onPick`. */
  picked?: number | null;
}

interface Picture {
  /** Of the points, from its left edge. */
  xs: readonly number[];
  width: number;
  /** What is seen of its width; the rest scrolls. */
  seenWidth: number;
}

interface Touched {
  index: number;
  title: string;
  /** How far the picture was scrolled then. */
  scrolled: number;
  isAbove: boolean;
}

/** From the screen's upper edge: its header, with tabs, and a tooltip. */
const ROOM_ABOVE = 210;

/** Of the chart that shows a tooltip. */
let closeShown: ((touched: null) => void) | undefined;

/** The point of a chart that is picked, and how it gets into sight. `scroller` goes to a picture that scrolls. */
export function usePickedPoint({ valuesAt, ...props }: PointPicking, picture: Picture) {
  const { xs, width, seenWidth } = picture;
  const scroller = useRef<ScrollViewInstance>(null);
  const scrolled = useRef(0);
  const [touched, setTouched] = useState<Touched | null>(null);
  const index = (props.onPick ? props.picked : touched?.index) ?? null;
  const held = index !== null && index < xs.length ? valuesAt(index) : undefined;
  // With other days in its place, a point is no longer the one that was touched.
  const values = !touched || touched.title === held?.title ? held : undefined;

  /** Keys and screen readers also reach points that are out of sight. */
  const reveal = (x: number) => {
    if (x >= scrolled.current && x <= scrolled.current + seenWidth) return;
    scrolled.current = Math.min(Math.max(0, x - seenWidth / 2), width - seenWidth);
    scroller.current?.scrollTo({ x: scrolled.current, animated: false });
  };
  /** With the chart's upper edge on the screen, where a touch has told it. */
  const pick = (next: number | null, top = ROOM_ABOVE) => {
    if (next !== null && width > seenWidth) reveal(xs[next]!);
    if (props.onPick) return props.onPick(next);
    if (next === null) return setTouched(null);
    // Another chart's tooltip would lie on this one.
    if (closeShown !== setTouched) closeShown?.(null);
    closeShown = setTouched;
    setTouched({
      index: next,
      title: valuesAt(next).title,
      scrolled: scrolled.current,
      isAbove: top >= ROOM_ABOVE,
    });
  };
  const showEnd = () => scroller.current?.scrollToEnd({ animated: false });
  return {
    picked: values ? index : null,
    values,
    pick,
    tooltip: values &&
      touched && {
        ...values,
        x: xs[touched.index]! - touched.scrolled,
        chartWidth: seenWidth,
        isAbove: touched.isAbove,
      },
    scroller: {
      ref: scroller,
      onLayout: showEnd,
      onContentSizeChange: showEnd,
      scrollEventThrottle: 100,
      onScroll: ({ nativeEvent }: { nativeEvent: { contentOffset: { x: number } } }) => {
        scrolled.current = nativeEvent.contentOffset.x;
        // The tooltip stands outside, and would no longer be beside its point.
        if (touched && Math.abs(touched.scrolled - scrolled.current) > 1) setTouched(null);
      },
    },
  };
}
