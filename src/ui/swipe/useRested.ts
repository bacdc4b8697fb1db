import { useEffect, useRef, useState } from 'react';
import type { FocusEvent } from 'react-native';
import { isByKeyboard } from './browserTouches';

/** So long nothing may have been scrolled, and no row come into the list. */
const REST_MS = 200;
/** Between two rows, so that no frame has to draw more than one. */
const PAUSE_MS = 20;

/** Each says whether it could be completed. */
const waiting = new Set<() => boolean>();
let timer: ReturnType<typeof setTimeout> | undefined;

function continueIn(milliseconds: number): void {
  clearTimeout(timer);
  timer = setTimeout(() => {
    const [complete] = waiting;
    if (!complete) return;
    waiting.delete(complete);
    if (complete()) return continueIn(PAUSE_MS);
    waiting.add(complete);
    continueIn(REST_MS);
  }, milliseconds);
}

/** For the list's `onScroll`. */
export function delayRest(): void {
  continueIn(REST_MS);
}

/**
 * True once the list has come to rest. What makes a row swipeable costs several times what is seen
 * of it, and a list that is being scrolled has no time for it. `presses` goes to the row's button: a
 * row that is being pressed, or that the keyboard is at, must not be built anew.
 */
export function useRested() {
  const [isRested, setIsRested] = useState(false);
  const isPressed = useRef(false);
  const hasFocus = useRef(false);
  useEffect(() => {
    const complete = () => {
      if (isPressed.current || hasFocus.current) return false;
      setIsRested(true);
      return true;
    };
    waiting.add(complete);
    delayRest();
    return () => void waiting.delete(complete);
  }, []);
  const presses = {
    onPressIn: () => {
      isPressed.current = true;
    },
    onPressOut: () => {
      isPressed.current = false;
    },
    onFocus: (event: FocusEvent) => {
      hasFocus.current = isByKeyboard(event);
    },
    onBlur: () => {
      hasFocus.current = false;
    },
  };
  return { isRested, presses };
}
