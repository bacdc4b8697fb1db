import { useRef } from 'react';
import { DOUBLE_TAP_MS } from '@/ui/doubleTap';

/** For a choice that is taken back when it is pressed again, though not by the second half of a double tap. */
export function useRevocableChoice<Value>(
  value: Value | null | undefined,
  onChange: (value: Value | null) => void,
) {
  const chosenAt = useRef(0);
  return (pressed: Value) => {
    if (pressed !== value) {
      chosenAt.current = Date.now();
      onChange(pressed);
    } else if (Date.now() - chosenAt.current > DOUBLE_TAP_MS) {
      onChange(null);
    }
  };
}
