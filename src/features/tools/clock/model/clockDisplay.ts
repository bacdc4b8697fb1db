import { twoDigits } from '@/shared/days';

type ClockDisplay =
  | { mode: 'clock-only' }
  | { mode: 'countdown-to-start'; countdownMs: number }
  | {
      mode: 'running';
      elapsedMs: number;
      elapsedSeconds: number;
      /** With an interval. */
      completedIntervals?: number;
      /** In seconds; below zero in the interval after the last repeat, and missing after that one. */
      countdownToNextInterval?: number;
    };

/** Times are in milliseconds, the interval is in seconds. */
export function computeClockDisplay(
  now: number,
  startAt: number | null,
  interval: number | null,
  repeats: number | null,
): ClockDisplay {
  if (startAt === null) return { mode: 'clock-only' };
  if (now < startAt) return { mode: 'countdown-to-start', countdownMs: startAt - now };
  const elapsedMs = now - startAt;
  const elapsedSeconds = Math.floor(elapsedMs / 1000);
  if (!interval) return { mode: 'running', elapsedMs, elapsedSeconds };
  const completedIntervals = Math.floor(elapsedSeconds / interval);
  const display = { mode: 'running', elapsedMs, elapsedSeconds, completedIntervals } as const;
  if (repeats === null || completedIntervals < repeats) {
    return { ...display, countdownToNextInterval: untilNext(elapsedSeconds, interval) };
  }
  return completedIntervals === repeats
    ? { ...display, countdownToNextInterval: -(elapsedSeconds % interval) }
    : display;
}

/** Zero at the boundary itself. */
const untilNext = (seconds: number, interval: number) =>
  (interval - (seconds % interval)) % interval;

export interface ClockLine {
  text: string;
  /** What it is; from it follow size and colour. */
  kind: 'time' | 'countdown' | 'next' | 'repeats' | 'timeOfDay' | 'label';
}

/** What the clock says, from top to bottom. */
export function clockLines(
  now: number,
  startAt: number | null,
  interval: number | null,
  repeats: number | null,
  startsIn: string,
): ClockLine[] {
  const date = new Date(now);
  const secondOfDay = (date.getHours() * 60 + date.getMinutes()) * 60 + date.getSeconds();
  const timeOfDay = { kind: 'timeOfDay', text: withHours(secondOfDay) } as const;
  const display = computeClockDisplay(now, startAt, interval, repeats);
  if (display.mode === 'clock-only') {
    const lines: ClockLine[] = [{ kind: 'time', text: timeOfDay.text }];
    if (interval) {
      lines.push({ kind: 'next', text: inMinutes(untilNext(date.getSeconds(), interval)) });
    }
    return lines;
  }
  if (display.mode === 'countdown-to-start') {
    const seconds = Math.ceil(display.countdownMs / 1000);
    return [
      { kind: 'label', text: startsIn },
      { kind: 'countdown', text: withHours(seconds) },
      timeOfDay,
    ];
  }
  const { elapsedSeconds, completedIntervals = 0, countdownToNextInterval: next } = display;
  const lines: ClockLine[] = [{ kind: 'time', text: withHours(elapsedSeconds) }];
  if (next !== undefined) {
    lines.push({ kind: 'countdown', text: (next < 0 ? '-' : '') + inMinutes(Math.abs(next)) });
  }
  if (interval && repeats) {
    const current = Math.min(completedIntervals + 1, repeats);
    lines.push({ kind: 'repeats', text: `${current}/${repeats}` });
  }
  return [...lines, timeOfDay];
}

const inMinutes = (seconds: number) =>
  `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;

export const withHours = (seconds: number) =>
  `${twoDigits(Math.floor(seconds / 3600))}:${inMinutes(seconds % 3600)}`;
