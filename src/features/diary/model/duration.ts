// Durations are minutes with fractions: 1.5 is a minute and a half.

type Minutes = number | null | undefined;

export const DURATION_PRESETS = [15, 30, 45, 60, 90, 120];

const secondsOf = (minutes: number) => Math.round(minutes * 60);

const clock = /^(\d+):([0-5]?\d)(?::([0-5]?\d))?$/;
const units =
  /^(?:(\d+(?:\.\d+)?) *(?:hours?|hs?))? *(?:(\d+) *(?:min|m))? *(?:(\d+) *(?:sec|s))?$/;
const plain = /^\d+(?:\.\d+)?$/;

/**
 * Minutes from "45", "1:30" (a minute and a half), "1:30:00", "1h 30m" or "1,5h"; null for none and
 * for anything else.
 */
export function parseDuration(text: string | null | undefined): number | null {
  const written = (text ?? '').trim().toLowerCase().replace(',', '.');
  const seconds = Math.round(readSeconds(written));
  return seconds > 0 ? seconds / 60 : null;
}

function readSeconds(written: string): number {
  if (plain.test(written)) return Number(written) * 60;
  const byClock = clock.exec(written)?.slice(1);
  const numbers = (byClock ?? units.exec(written)?.slice(1) ?? []).map((part) => Number(part ?? 0));
  const [first = 0, second = 0, third = 0] = numbers;
  // Two parts of a clock are minutes and seconds.
  if (byClock && byClock[2] === undefined) return first * 60 + second;
  return first * 3600 + second * 60 + third;
}

export function minutesToParts(duration: Minutes): { minutes: number; seconds: number } {
  const total = duration && Number.isFinite(duration) ? Math.max(0, secondsOf(duration)) : 0;
  return { minutes: Math.floor(total / 60), seconds: total % 60 };
}

/** Null for no time at all. */
export function partsToMinutes(minutes: number, seconds: number): number | null {
  const whole = (value: number) => (Number.isFinite(value) ? Math.max(0, Math.trunc(value)) : 0);
  const total = whole(minutes) * 60 + whole(seconds);
  return total === 0 ? null : Math.round((total / 60) * 100) / 100;
}
