import { useEffect, useEffectEvent, useState } from 'react';
import { afterInteractions } from '@/platform/afterInteractions';
import { logger } from '@/shared/logger';
import { toError } from './toError';

interface Options {
  /** From this data size on a run waits for its turn and may show `isLoading`. */
  threshold?: number;
  /** Milliseconds; a run that ends earlier never shows `isLoading`. */
  loadingDelay?: number;
  waitForInteractions?: boolean;
}

/**
 * The result of a costly computation, computed again when one of the dependencies changes. Only the
 * latest run is heard.
 */
export function useAsyncComputation<Result>(
  computation: () => Result | Promise<Result>,
  dependencies: readonly unknown[],
  dataSize: number,
  { threshold = 500, loadingDelay = 100, waitForInteractions = true }: Options = {},
) {
  const [result, setResult] = useState<Result | null>(null);
  const [error, setError] = useState<Error | null>(null);
  const [isLoading, setIsLoading] = useState(false);
  const [recomputeCount, setRecomputeCount] = useState(0);

  const start = useEffectEvent(() => {
    let isCurrent = true;
    let loadingTimer: ReturnType<typeof setTimeout> | undefined;
    let stopWaiting: (() => void) | undefined;

    const run = async () => {
      try {
        const value = await computation();
        if (!isCurrent) return;
        setResult(() => value);
        setError(null);
      } catch (failure) {
        if (!isCurrent) return;
        setError(toError(failure));
        logger.error('[useAsyncComputation] Error:', failure);
      }
      clearTimeout(loadingTimer);
      setIsLoading(false);
    };

    if (dataSize < threshold) {
      // The run before this one may have been a long one that nobody waits for any more.
      setIsLoading(false);
      void run();
    } else {
      loadingTimer = setTimeout(() => setIsLoading(true), loadingDelay);
      if (waitForInteractions) stopWaiting = afterInteractions(run);
      else void run();
    }
    return () => {
      isCurrent = false;
      clearTimeout(loadingTimer);
      stopWaiting?.();
    };
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: Each of them starts a new run.
  useEffect(
    () => start(),
    [dataSize, threshold, loadingDelay, waitForInteractions, recomputeCount, ...dependencies],
  );

  const recompute = () => {
    setResult(null);
    setError(null);
    setRecomputeCount((count) => count + 1);
  };
  return { result, isLoading, error, recompute };
}
