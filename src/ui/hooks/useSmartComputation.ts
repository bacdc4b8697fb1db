import { useEffectEvent, useLayoutEffect, useState } from 'react';
import { afterInteractions } from '@/platform/afterInteractions';
import { logger } from '@/shared/logger';

/**
 * Computes little data at once and much data when the app has a moment to spare. The result before
 * stays until the next one is there.
 */
export function useSmartComputation<Result>(
  computeNow: () => Result,
  computeLater: () => Promise<Result>,
  dependencies: readonly unknown[],
  dataSize: number,
  threshold = 500,
) {
  const [result, setResult] = useState<Result | null>(null);
  const [isLoading, setIsLoading] = useState(false);

  const start = useEffectEvent(() => {
    if (dataSize < threshold) {
      // The run before this one may have been a long one that nobody waits for any more.
      setIsLoading(false);
      try {
        const value = computeNow();
        setResult(() => value);
      } catch (error) {
        logger.error('[useSmartComputation] Sync error:', error);
      }
      return;
    }

    let isCurrent = true;
    setIsLoading(true);
    const stopWaiting = afterInteractions(async () => {
      try {
        const value = await computeLater();
        if (isCurrent) setResult(() => value);
      } catch (error) {
        logger.error('[useSmartComputation] Async error:', error);
      }
      if (isCurrent) setIsLoading(false);
    });
    return () => {
      isCurrent = false;
      stopWaiting();
    };
  });

  // Before the screen is painted, so that little data never shows an empty moment.
  // biome-ignore lint/correctness/useExhaustiveDependencies: Each of them starts a new run.
  useLayoutEffect(() => start(), [dataSize, threshold, ...dependencies]);

  return { result, isLoading };
}
