/** In screen points and milliseconds. */
interface Press {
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

const repeats = (press: Press, last: Press, { ms, reach }: Repetition): boolean =>
  press.time - last.time < ms && Math.hypot(press.x - last.x, press.y - last.y) <= reach;

/** The last one that counted. */
let lastPress: Press = { x: 0, y: 0, time: Number.NEGATIVE_INFINITY };
let isCovered = false;
let isLatestHeldBack = false;

export const getLastPress = (): Press => lastPress;

export function noteCover(): void {
  isCovered = true;
}

/** By the times of the presses themselves: a busy app hears of them late. */
export function notePress(press: Press): boolean {
  isLatestHeldBack =
    repeats(press, lastPress, BOUNCE) || (isCovered && repeats(press, lastPress, DOUBLE_TAP));
  if (!isLatestHeldBack) {
    lastPress = press;
    isCovered = false;
  }
  return isLatestHeldBack;
}

/** Whether the press that came last was held back; for gestures, which nothing above them can hold. */
export const isHeldBack = (): boolean => isLatestHeldBack;
