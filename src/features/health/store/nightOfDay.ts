import type { SleepAnalysis, SleepStageSample } from './healthStoreTypes';
import { summarizeNight } from './nightSummary';

const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;

/** One session of the store. */
export interface Sleep {
  start: Date;
  end: Date;
  /** By so many milliseconds these are ahead of this device's clock. */
  ahead: number;
  isFlight: boolean;
  samples: SleepStageSample[];
}

/** So long an afternoon's sleep is a night that began early. */
const NIGHT_HOURS = 5;

function isNight({ start, end }: Sleep): boolean {
  const length = +end - +start;
  return length >= NIGHT_HOURS * HOUR_MS && length < DAY_MS;
}

/** Below 0 it is one of the day before. */
export const hourOf = (day: Date, hour: number): Date =>
  new Date(new Date(day).setHours(hour, 0, 0, 0));

/**
 * The night that ends on the day, of all sleeps around it; null without any. Who falls asleep in the afternoon, after a
 * race or a journey, and sleeps on for hours began it early.
 */
export function nightOfDay(day: Date, sleeps: readonly Sleep[]): SleepAnalysis | null {
  const earliest = (sleep: Sleep) => hourOf(day, isNight(sleep) ? -12 : -6);
  const samples = sleeps
    .filter((sleep) => sleep.start >= earliest(sleep) && sleep.start < hourOf(day, 12))
    .flatMap((sleep) => sleep.samples);
  return summarizeNight(day, samples);
}
