import type { GestureResponderEvent } from 'react-native';

/** More would be a clock of another kind. */
const LONGEST_DELAY_MS = 5000;

/** When the finger came down, by the device's clock: a busy app hears of it late. */
export function touchedAt({ nativeEvent }: GestureResponderEvent): number {
  // Events and `performance` count from the same moment. A key has no such time.
  const delay = performance.now() - nativeEvent.timestamp;
  return Math.round(Date.now() - (delay > 0 && delay < LONGEST_DELAY_MS ? delay : 0));
}
