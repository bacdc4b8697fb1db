/** Milliseconds after which a task runs even though the app has not come to rest. */
const LONGEST_WAIT = 500;

/**
 * Runs a task once the app has a moment to spare, so that it doesn't hold up a running animation or
 * gesture. Returns the way to cancel it.
 */
export function afterInteractions(task: () => void): () => void {
  // Some browsers lack it.
  if (typeof requestIdleCallback === 'function') {
    const request = requestIdleCallback(() => task(), { timeout: LONGEST_WAIT });
    return () => cancelIdleCallback(request);
  }
  let timer: ReturnType<typeof setTimeout> | undefined;
  const frame = requestAnimationFrame(() => {
    timer = setTimeout(task);
  });
  return () => {
    cancelAnimationFrame(frame);
    clearTimeout(timer);
  };
}
