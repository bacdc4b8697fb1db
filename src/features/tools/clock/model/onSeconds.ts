/**
 * Calls back `leadMs` before each whole second of the device's clock, until the returned function is
 * called. It aligns itself anew each time, so that it never drifts.
 */
export function onSeconds(leadMs: number, listener: (second: number) => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  let last = 0;
  const arm = () => {
    const now = Date.now();
    let second = Math.floor((now + leadMs) / 1000) * 1000 + 1000;
    // Timers may fire a millisecond early, and would meet the same second again.
    if (second === last) second += 1000;
    last = second;
    timer = setTimeout(
      () => {
        arm();
        listener(second);
      },
      second - leadMs - now,
    );
  };
  arm();
  return () => clearTimeout(timer);
}
