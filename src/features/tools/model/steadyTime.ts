/**
 * Instants that never run backwards. A phone that finds a network may have its clock set back: its times then go on
 * from the last one, until the clock has caught up.
 */
export function steadyTime(): (at: number) => number {
  let last = -Infinity;
  let behindMs = 0;
  return (at) => {
    behindMs = at < last ? Math.max(behindMs, last - at) : 0;
    last = at + behindMs;
    return last;
  };
}
