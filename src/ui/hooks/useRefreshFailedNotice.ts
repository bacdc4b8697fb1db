import { useEffect, useState } from 'react';

/**
 * For a screen whose list can be refreshed: call `show` when that failed, and hand all of it to a
 * `RefreshFailedNotice`.
 */
export function useRefreshFailedNotice(durationMs = 5000) {
  // A new object for each call, so that each has the full time.
  const [shown, setShown] = useState<object | null>(null);
  useEffect(() => {
    if (!shown) return;
    const timer = setTimeout(() => setShown(null), durationMs);
    return () => clearTimeout(timer);
  }, [shown, durationMs]);
  return { visible: shown !== null, show: () => setShown({}), hide: () => setShown(null) };
}
