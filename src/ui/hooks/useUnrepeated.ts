import { useRef } from 'react';
import { DOUBLE_TAP } from '@/platform/heldBackPresses';

/** For what a second press takes back, though not the second half of a double tap. */
export function useUnrepeated<Value>(onPress: (pressed: Value) => void): (pressed: Value) => void {
  const last = useRef<{ pressed?: Value; at: number }>({ at: 0 });
  return (pressed) => {
    const now = Date.now();
    if (pressed === last.current.pressed && now - last.current.at <= DOUBLE_TAP.ms) return;
    last.current = { pressed, at: now };
    onPress(pressed);
  };
}
