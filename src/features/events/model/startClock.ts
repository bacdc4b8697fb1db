/** A time of day. */
export interface StartClock {
  hours: number;
  minutes: number;
  seconds: number;
}

/** Reads "H:MM" or "HH:MM", with or without ":SS"; null for anything else. */
export function parseStartClock(text: string | null | undefined): StartClock | null {
  const match = /^(\d{1,2}):(\d\d)(?::(\d\d))?$/.exec((text ?? '').trim());
  if (!match) return null;
  const clock = {
    hours: Number(match[1]),
    minutes: Number(match[2]),
    seconds: Number(match[3] ?? 0),
  };
  return clock.hours > 23 || clock.minutes > 59 || clock.seconds > 59 ? null : clock;
}

/** "HH:MM:SS". */
export function startClockText({ hours, minutes, seconds }: StartClock): string {
  return [hours, minutes, seconds].map((part) => String(part).padStart(2, '0')).join(':');
}
