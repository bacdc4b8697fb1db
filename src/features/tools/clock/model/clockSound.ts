import type { ClockSettings } from './clockSettings';

/** At a boundary or the start; ten seconds before one; in the last seconds before one. */
export type ClockSound = 'start' | 'warning' | 'countdown';

const WARNING_SECONDS = 10;

/** What the clock sounds on this whole second; both times are in milliseconds. */
export function clockSoundAt(
  second: number,
  startAt: number | null,
  { beepEnabled, selectedInterval: interval, intervalRepeats: repeats }: ClockSettings,
): ClockSound | null {
  if (!beepEnabled) return null;
  const before = (seconds: number): ClockSound | null => {
    if (seconds === WARNING_SECONDS && interval && interval >= 15) return 'warning';
    return seconds <= (interval && interval <= 5 ? 3 : 5) ? 'countdown' : null;
  };
  if (startAt === null) {
    return interval ? atInterval(new Date(second).getSeconds(), interval, before) : null;
  }
  if (second < startAt) return before(Math.ceil((startAt - second) / 1000));
  const elapsed = Math.floor((second - startAt) / 1000);
  if (elapsed === 0) return 'start';
  const isOver = !interval || (repeats !== null && elapsed > repeats * interval);
  return isOver ? null : atInterval(elapsed, interval, before);
}

function atInterval(
  seconds: number,
  interval: number,
  before: (seconds: number) => ClockSound | null,
): ClockSound | null {
  const past = seconds % interval;
  return past === 0 ? 'start' : before(interval - past);
}
