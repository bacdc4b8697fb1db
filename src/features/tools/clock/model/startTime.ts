const HALF_A_DAY_MS = 12 * 3600 * 1000;

/** The next whole minute. */
export function proposedStart(now: number): Date {
  const date = new Date(now + 60_000);
  date.setSeconds(0, 0);
  return date;
}

/** Of the picked time of day, in milliseconds. Before midnight, one of the early morning is tomorrow's. */
export function startFrom(picked: Date, now: number): number {
  const start = new Date(now);
  start.setHours(picked.getHours(), picked.getMinutes(), 0, 0);
  if (now - start.getTime() > HALF_A_DAY_MS) start.setDate(start.getDate() + 1);
  return start.getTime();
}
