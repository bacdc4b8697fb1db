import { addDays, parseDate, toDateString, toTimeString } from '@/shared/days';
import { groupBy } from '@/shared/groupBy';
import { parseMeasurement } from '@/shared/parseDecimalInput';
import { rounded } from '@/shared/rounded';
import type { DailySleep } from './dailySleep';

/** "7:05" or "22:30" in minutes; null for anything else. */
function minutesOf(text: string | null | undefined): number | null {
  const [, hours, minutes] = text?.match(/^(\d{1,2}):(\d{2})$/) ?? [];
  if (!hours || Number(hours) > 23 || Number(minutes) > 59) return null;
  return Number(hours) * 60 + Number(minutes);
}

function atMinutes(day: Date, minutes: number): Date {
  const date = new Date(day);
  date.setHours(0, minutes, 0, 0);
  return date;
}

export interface SleepWindow {
  /** The night's. */
  date: string;
  start: Date;
  end: Date;
}

/** From falling asleep to waking up; null for a night without its times. */
export function sleepWindowFor(
  night: Pick<DailySleep, 'date' | 'bedtime' | 'wake_time'>,
): SleepWindow | null {
  const [bed, wake] = [minutesOf(night.bedtime), minutesOf(night.wake_time)];
  if (bed === null || wake === null || !/^\d{4}-\d{2}-\d{2}/.test(night.date)) return null;
  const day = parseDate(night.date);
  const end = atMinutes(day, wake);
  const start = atMinutes(bed < wake ? day : addDays(day, -1), bed);
  return { date: night.date, start, end };
}

/** The end, unless that was on another day here. */
const wakingOn = ({ date, end }: SleepWindow) =>
  toDateString(end) === date ? end : parseDate(date);

/** Of each day the samples of its night, dated to its end; the day's own where the night has none. */
export function pickOvernightSamples<Sample extends { date: Date }>(
  samples: readonly Sample[],
  nights: readonly DailySleep[],
): Sample[] {
  const windows = new Map(
    nights.flatMap((night) => {
      const window = sleepWindowFor(night);
      return window ? [[night.date, window] as const] : [];
    }),
  );
  if (windows.size === 0) return [...samples];
  const windowOf = ({ date }: Sample) =>
    [date, addDays(date, 1)]
      .map((day) => windows.get(toDateString(day)))
      .find((window) => window && window.start <= date && date <= window.end);
  const isOvernight = (sample: Sample) => windowOf(sample) !== undefined;
  const overnight = groupBy(
    samples.filter(isOvernight).map((sample) => ({ ...sample, date: wakingOn(windowOf(sample)!) })),
    ({ date }) => toDateString(date),
  );
  const daytime = samples.filter(
    (sample) => !isOvernight(sample) && !overnight.has(toDateString(sample.date)),
  );
  return [...[...overnight.values()].flat(), ...daytime];
}

/** In quarters of an hour; equal times are a whole day. */
export function sleepHoursBetween(
  bedtime: string | null | undefined,
  wakeTime: string | null | undefined,
): number | null {
  const [bed, wake] = [minutesOf(bedtime), minutesOf(wakeTime)];
  if (bed === null || wake === null) return null;
  const minutes = wake - bed;
  return rounded((minutes > 0 ? minutes : minutes + 1440) / 60, 4);
}

/** Of a typed length: "7.5", "7,5 h" or "7:30". */
export function readSleepHours(text: string): number | null {
  if (!text.includes(':')) return parseMeasurement(text);
  const minutes = minutesOf(text.trim());
  return minutes === null ? null : rounded(minutes / 60, 100);
}

/** Today at that time. */
export function clockTimeToDate(text: string | null | undefined): Date | null {
  const minutes = minutesOf(text);
  return minutes === null ? null : atMinutes(new Date(), minutes);
}

export const dateToClockTime = toTimeString;
