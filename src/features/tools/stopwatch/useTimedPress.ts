import { useRef } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { touchedAt } from '@/platform/touchedAt';

/** A browser's buttons hear of a finger 50 ms late otherwise. */
const atOnce: object = { delayPressIn: 0 };

/** For a button that acts on the press, but counts from the moment the finger came down. */
export function useTimedPress(onPress: (at: number) => void) {
  const downAt = useRef<number>(undefined);
  return {
    ...atOnce,
    onPressIn: (event: GestureResponderEvent) => {
      downAt.current = touchedAt(event);
    },
    onPress: () => {
      // Screen readers press without a finger.
      onPress(downAt.current ?? Date.now());
      downAt.current = undefined;
    },
  };
}
