/*
 * Holds a screen wake lock for the caller and requests it anew whenever the page comes back to the
 * foreground, until the returned function is called.
 */
import { logger } from '@/shared/logger';
import { onForegroundChange } from './appForeground.web';
import type { KeepAwake } from './keepAwake.types';

export const keepAwake: KeepAwake = () => {
  let lock: WakeLockSentinel | undefined;
  let isOver = false;
  const ask = async () => {
    const given = await navigator.wakeLock?.request('screen');
    // The answer may come after the caller has finished, when nobody would be left to release the
    // lock.
    if (isOver) await given?.release();
    else lock = given;
  };
  // A device that saves energy refuses.
  const tryToAsk = () =>
    void ask().catch((error) => logger.debug('[KeepAwake] The display may go off:', error));
  tryToAsk();
  // A hidden page loses it.
  const stopListening = onForegroundChange((isInForeground) => isInForeground && tryToAsk());
  return () => {
    isOver = true;
    stopListening();
    void lock?.release();
  };
};
