import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import type { GestureResponderEvent, NativeTouchEvent } from 'react-native';
import type { NormPoint } from '../model/videoProject';

export interface DrawingFinger {
  finger: number;
  /** It has gone further than fingers slip that tap: a palm that comes now takes nothing away. */
  isDrawing: boolean;
  /** The selected annotation's points when the finger came down on it; null when it hit nothing. */
  points: readonly NormPoint[] | null;
}

/** One of the films that touches draw on. */
export interface DrawnFilm {
  /** At most one finger draws at a time, whatever rests beside it. */
  touch: RefObject<DrawingFinger | null>;
  /** Whether the finger came down on this one. */
  begin: (finger: NativeTouchEvent) => boolean;
  move: (finger: NativeTouchEvent) => void;
  end: () => void;
  cancel: () => void;
}

const films = new Set<RefObject<DrawnFilm>>();

/**
 * As long as a thumb rests on a film, that one alone hears of all fingers: it tells the film that they are on.
 */
export function useDrawingTouches(film: DrawnFilm) {
  const own = useRef(film);
  useLayoutEffect(() => {
    own.current = film;
  });
  useEffect(() => {
    films.add(own);
    return () => void films.delete(own);
  }, []);

  const all = () => [...new Set([own, ...films])].map(({ current }) => current);
  const drawnOn = () => all().find(({ touch }) => touch.current);
  const change = ({ nativeEvent }: GestureResponderEvent) => {
    const drawn = drawnOn();
    const finger = nativeEvent.changedTouches.find(
      ({ identifier }) => identifier === drawn?.touch.current?.finger,
    );
    return drawn && finger && { drawn, finger };
  };
  return {
    onStartShouldSetResponder: () => true,
    onResponderTerminationRequest: ({ nativeEvent }: GestureResponderEvent) =>
      nativeEvent.touches.length > 1 && !drawnOn()?.touch.current?.isDrawing,
    // Keeps Android from scrolling the page instead.
    onResponderGrant: () => true,
    /** Also when another finger comes: it takes over from a thumb that rests. */
    onResponderStart: ({ nativeEvent }: GestureResponderEvent) => {
      const earlier = drawnOn();
      if (earlier?.touch.current?.isDrawing || earlier?.touch.current?.points) return;
      // Beside all films it presses buttons.
      const touched = all().find(({ begin }) => begin(nativeEvent));
      if (touched && touched !== earlier) earlier?.cancel();
    },
    onResponderMove: (event: GestureResponderEvent) => {
      const changed = change(event);
      changed?.drawn.move(changed.finger);
    },
    onResponderEnd: (event: GestureResponderEvent) => {
      // Others may rest on.
      if (event.nativeEvent.touches.length > 0) change(event)?.drawn.end();
    },
    onResponderRelease: () => drawnOn()?.end(),
    onResponderTerminate: () => drawnOn()?.cancel(),
  };
}
