import { useRef } from 'react';
import { DOUBLE_TAP_MS } from '@/ui/doubleTap';

/** For a choice that is taken back when it is pressed again, though not by the second half of a double tap. */
export function useRevocableChoice<Value>(
  value: Value | null | undefined,
  onChange: (value: Value | null) => void,
) {
  const last = useRef<{ pressed?: Value; at: number }>({ at: 0 });
  return (pressed: Value) => {
    const now = Date.now();
    if (pressed === last.current.pressed && now - last.current.at <= DOUBLE_TAP_MS) return;
    last.current = { pressed, at: now };
    onChange(pressed === value ? null : pressed);
  };
}
