import { useRef } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { touchedAt } from '@/platform/touchedAt';

/** A browser's buttons hear of a finger 50 ms late otherwise. */
const atOnce: object = { delayPressIn: 0 };

/** A press is told at most so long after the finger has left, in ms. Later ones are another's. */
const TOLD_WITHIN_MS = 500;

/** For a button that acts on the press, but counts from the moment the finger came down. */
export function useTimedPress(onPress: (at: number) => void) {
  const touch = useRef<{ downAt: number; upAt?: number }>(undefined);
  return {
    ...atOnce,
    onPressIn: (event: GestureResponderEvent) => {
      touch.current = { downAt: touchedAt(event) };
    },
    // A finger that slides off the button presses nothing.
    onPressOut: () => {
      if (touch.current) touch.current.upAt = Date.now();
    },
    onPress: () => {
      const { downAt, upAt = Date.now() } = touch.current ?? {};
      touch.current = undefined;
      const isOwn = downAt !== undefined && Date.now() - upAt < TOLD_WITHIN_MS;
      // Screen readers and keys press without a finger.
      onPress(isOwn ? downAt : Date.now());
    },
  };
}
