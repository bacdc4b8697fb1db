import { useLayoutEffect } from 'react';
import { coverLastPress } from '@/platform/coverLastPress';

/** Whenever this changes, something else lies under the finger, or means something else. */
export function useCoverLastPress(state: unknown): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the change itself is what counts
  useLayoutEffect(() => {
    coverLastPress();
    return coverLastPress;
  }, [state]);
}
