import type { HeartRateSample } from '@/features/trainingload/model/heartRateSamples';

export type { HeartRateSample };

/** What people call the store, and what stands for an app that it doesn't name. */
export const healthSourceName = 'Health Connect';

/** One value that the health store knows. */
export interface HealthSample {
  /** The record's, or made from its kind and time. */
  id: string;
  /** Of the measurement; the start where it took a while. */
  date: Date;
  /** What the clock showed there, as a time of this device; missing where the store doesn't tell; see `localDateOf`. */
  localDate?: Date;
  value: number;
  /** The app that wrote it. */
  sourceName: string;
  /** The record's id; of values that are added up by app, the app. */
  sourceId: string;
  startDate?: Date;
  endDate?: Date;
}

export type SleepStage = 'AWAKE' | 'CORE' | 'DEEP' | 'REM' | 'ASLEEP';

/** One interval of a night. */
export interface SleepStageSample {
  id: string;
  startDate: Date;
  endDate: Date;
  value: SleepStage;
  sourceName: string;
  /** Of the whole sleep session. */
  sourceId: string;
  /** So many milliseconds were the clocks at its beginning ahead of those at its end, by which its times are. */
  aheadAtStart: number;
}

/** One night. Minutes are null where there were none. */
export interface SleepAnalysis {
  /** The day of the morning on which it ends. */
  date: string;
  totalSleepHours: number;
  /** "HH:MM". */
  bedtime: string;
  wakeTime: string;
  deepSleepMinutes: number | null;
  remSleepMinutes: number | null;
  lightSleepMinutes: number | null;
  awakeMinutes: number | null;
  sourceId: string;
  sourceName: string;
}

export interface HealthStoreStatus {
  available: boolean;
  status: 'available' | 'not_installed' | 'update_required' | 'error';
  /** In the user's language. */
  message: string;
}

export interface HealthWorkout {
  id: string;
  /** What kind of exercise it was; its title where the store has no name for that. */
  type: string;
  title: string | null;
  startDate: Date;
  endDate: Date;
  /** What the clock showed there at the start, as a time of this device; see `localStartOf`. */
  localStart?: Date;
  /** Minutes without pauses. */
  duration: number;
  /** Kilometres. */
  distance: number | null;
  /** Kilocalories. */
  calories: number | null;
  elevationGainM: number | null;
  heartRateAvg: number | null;
  heartRateMax: number | null;
  sourceName: string;
  sourceId: string;
  zoneDistribution: null;
  heartRateSamples: HeartRateSample[] | null;
}
