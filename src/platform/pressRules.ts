/** In screen points and milliseconds. */
export interface Press {
  x: number;
  y: number;
  time: number;
}

interface Repetition {
  ms: number;
  reach: number;
}

/** Longer than anyone takes for the second half of a double tap, and how far from the first it lands. */
export const DOUBLE_TAP: Repetition = { ms: 400, reach: 40 };

/** A glove that touches twice. Nobody presses a button on purpose again so soon. */
export const BOUNCE: Repetition = { ms: 150, reach: 20 };

export function repeats(press: Press, last: Press, { ms, reach }: Repetition): boolean {
  return press.time - last.time < ms && Math.hypot(press.x - last.x, press.y - last.y) <= reach;
}
