import { toDateString } from '@/shared/days';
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
  /** Whether these are by the clock of the place; else they are by this device's. */
  isPlaceKnown: boolean;
  isFlight: boolean;
  samples: SleepStageSample[];
}

/** A shorter sleep may be a nap. */
const NAP_HOURS = 2;
/** So long an afternoon's sleep was a night somewhere else. */
export const NIGHT_HOURS = 5;

export function isNight({ start, end }: Pick<Sleep, 'start' | 'end'>): boolean {
  const length = +end - +start;
  return length >= NIGHT_HOURS * HOUR_MS && length < DAY_MS;
}

/** Below 0 it is one of the day before. */
export const hourOf = (day: Date, hour: number): Date =>
  new Date(new Date(day).setHours(hour, 0, 0, 0));

/** The night that ends on the day, of all sleeps around it; null without any. */
export function nightOfDay(day: Date, sleeps: readonly Sleep[]): SleepAnalysis | null {
  const night = summarizeNight(day, samplesOfNight(day, sleeps));
  if (night && night.totalSleepHours >= NAP_HOURS) return night;
  const atNight = sleeps.filter((sleep) => !isNapElsewhere(sleep, sleeps));
  return nightElsewhere(day, sleeps) ?? summarizeNight(day, samplesOfNight(day, atNight));
}

const samplesBetween = (start: Date, end: Date, sleeps: readonly Sleep[]) =>
  sleeps
    .filter((sleep) => sleep.start >= start && sleep.start < end)
    .flatMap((each) => each.samples);

/** Who falls asleep in the afternoon, after a race or a journey, and sleeps on for hours began the night early. */
function samplesOfNight(day: Date, sleeps: readonly Sleep[]) {
  const evening = hourOf(day, -6);
  const ofNight = sleeps.filter((sleep) => sleep.start >= evening || isNight(sleep));
  return samplesBetween(hourOf(day, -12), hourOf(day, 12), ofNight);
}

/**
 * A night far away falls into the afternoon or evening by this device's clock, where the store doesn't tell the
 * place. Not of today: its own night may still be missing.
 */
function nightElsewhere(day: Date, sleeps: readonly Sleep[]): SleepAnalysis | null {
  if (toDateString(day) >= toDateString(new Date())) return null;
  const start = hourOf(day, -12);
  const unplaced = sleeps.filter(({ isPlaceKnown }) => !isPlaceKnown);
  const night = summarizeNight(day, samplesBetween(start, hourOf(day, 12), unplaced), +start);
  return night && night.totalSleepHours >= NIGHT_HOURS ? night : null;
}

/** The hours of the night beside it tell, where the store doesn't tell the place. */
function isNapElsewhere(sleep: Sleep, sleeps: readonly Sleep[]): boolean {
  const middleOf = ({ start, end }: Sleep) => (+start + +end) / 2;
  const apartFrom = (other: Sleep) => Math.abs(middleOf(other) - middleOf(sleep));
  const [night] = sleeps
    .filter((other) => !other.isPlaceKnown && isNight(other))
    .sort((a, b) => apartFrom(a) - apartFrom(b));
  if (sleep.isPlaceKnown || !night) return false;
  const apart = apartFrom(night) % DAY_MS;
  return Math.min(apart, DAY_MS - apart) > DAY_MS / 4;
}
