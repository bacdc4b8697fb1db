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

/** As people type it: on some phones the keys for numbers have no colon, and gloves leave it out. */
export const parseTypedClock = (text: string): StartClock | null =>
  parseStartClock(
    text
      .trim()
      .replace(/[.,\s]+/g, ':')
      .replace(/^\d{4}(\d\d)?$/, (digits) => digits.match(/\d\d/g)!.join(':')),
  );

/** "HH:MM:SS". */
export function startClockText({ hours, minutes, seconds }: StartClock): string {
  return [hours, minutes, seconds].map((part) => String(part).padStart(2, '0')).join(':');
}

/** Of each start the seconds since the day of the race began: one that begins late goes on after midnight. */
export function secondsOfStarts(starts: readonly (StartClock | null)[]): (number | null)[] {
  const isLate = starts.some((start) => start && start.hours >= 20);
  return starts.map((start) => {
    if (!start) return null;
    const { hours, minutes, seconds } = start;
    return (isLate && hours < 5 ? hours + 24 : hours) * 3600 + minutes * 60 + seconds;
  });
}

/** "09:05", with the seconds where there are any; what can't be read is shown as it is. */
export function formatStartClock(text: string | null | undefined): string {
  const clock = parseStartClock(text);
  if (!clock) return (text ?? '').trim();
  return startClockText(clock).slice(0, clock.seconds === 0 ? 5 : 8);
}

/** The picked minute. A picker knows no seconds: those of the former time stay with its minute. */
export function startClockFromPicker(picked: Date, previous: string | null | undefined): string {
  const [hours, minutes] = [picked.getHours(), picked.getMinutes()];
  const before = parseStartClock(previous);
  const isSameMinute = before?.hours === hours && before.minutes === minutes;
  return startClockText({ hours, minutes, seconds: isSameMinute ? before.seconds : 0 });
}
