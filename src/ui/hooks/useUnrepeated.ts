import { useRef } from 'react';
import { DOUBLE_TAP } from '@/platform/heldBackPresses';

/** For what a second press takes back, though not the second half of a double tap. */
export function useUnrepeated<Value>(onPress: (pressed: Value) => void): (pressed: Value) => void {
  const last = useRef<{ pressed?: Value; at: number }>({ at: 0 });
  return (pressed) => {
    const now = Date.now();
    // The clock may have been set back since.
    const gap = Math.abs(now - last.current.at);
    if (pressed === last.current.pressed && gap <= DOUBLE_TAP.ms) return;
    last.current = { pressed, at: now };
    onPress(pressed);
  };
}
