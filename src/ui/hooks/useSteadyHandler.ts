import { useCallback, useLayoutEffect, useRef } from 'react';

/** One function for good that does what the latest one does, so that memoised rows can rest. */
export function useSteadyHandler<Args extends unknown[]>(
  handler: (...args: Args) => void,
): (...args: Args) => void {
  const latest = useRef(handler);
  useLayoutEffect(() => {
    latest.current = handler;
  });
  return useCallback((...args: Args) => latest.current(...args), []);
}
