import { toDateString, toTimeString } from '@/shared/days';

/** The hour of an entry that is written now; null on another day, since nobody can tell when it was. */
export const presentTimeOn = (day: string, now = new Date()): string | null =>
  day === toDateString(now) ? toTimeString(now) : null;
