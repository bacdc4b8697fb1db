import type { DailySleep } from '@/features/health/model/dailySleep';
import { parseDate, twoDigits } from '@/shared/days';
import { meanOf } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import { nightsInWindow } from './sleepStatistics';

// How alike the nights are. Clock times are minutes after midnight, where the day begins anew.

const DAY = 1440;
const NOON = 720;

export interface ClockStats {
  mean: number;
  sd: number;
}

export interface ClockTimeSummary {
  /** "23:05". */
  mean: string;
  sdMinutes: number;
}

export interface SleepRegularitySummary {
  nights: number;
  bedtime: ClockTimeSummary | null;
  wakeTime: ClockTimeSummary | null;
  /** Null for less than three nights. */
  level: RegularityLevel | null;
  /** How much later the middle of the night is on weekends. */
  weekendShiftMinutes: number | null;
}

export type RegularityLevel = 'regular' | 'variable' | 'irregular';

export function clockToMinutes(text: string | null | undefined): number | null {
  const [, hours, minutes] = (/^(\d{1,2}):(\d{2})$/.exec(text ?? '') ?? []).map(Number);
  if (hours === undefined || minutes === undefined || hours > 23 || minutes > 59) return null;
  return hours * 60 + minutes;
}

export function minutesToClock(minutes: number): string {
  const time = ((rounded(minutes) % DAY) + DAY) % DAY;
  return `${twoDigits(Math.floor(time / 60))}:${twoDigits(time % 60)}`;
}

export function regularityLevel(sdMinutes: number): RegularityLevel {
  if (sdMinutes <= 30) return 'regular';
  return sdMinutes <= 60 ? 'variable' : 'irregular';
}

/** As directions on a dial: half past eleven and half past midnight meet at midnight. */
export function circularClockStats(times: readonly number[]): ClockStats | null {
  const angles = times.map((time) => (time / DAY) * 2 * Math.PI);
  const [x, y] = [meanOf(angles.map(Math.cos)), meanOf(angles.map(Math.sin))];
  if (x === null || y === null) return null;
  const toMinutes = (angle: number) => (angle / (2 * Math.PI)) * DAY;
  const agreement = Math.min(1, Math.hypot(x, y));
  return {
    mean: (toMinutes(Math.atan2(y, x)) + DAY) % DAY,
    sd: agreement > 0 ? toMinutes(Math.sqrt(-2 * Math.log(agreement))) : DAY / 2,
  };
}

const summary = ({ mean, sd }: ClockStats): ClockTimeSummary => ({
  mean: minutesToClock(mean),
  sdMinutes: rounded(sd),
});

/** Minutes after the midnight before the evening. */
function middleOf({ bed, wake }: { bed: number; wake: number }): number {
  const start = bed < NOON ? bed + DAY : bed;
  const end = bed >= NOON && wake > bed ? wake : wake + DAY;
  return (start + end) / 2;
}

export function sleepRegularity(sleeps: readonly DailySleep[], days = 14): SleepRegularitySummary {
  const nights = nightsInWindow(sleeps, days).flatMap(({ date, bedtime, wake_time }) => {
    const [bed, wake] = [clockToMinutes(bedtime), clockToMinutes(wake_time)];
    if (bed === null || wake === null) return [];
    return { bed, wake, isWeekend: [0, 6].includes(parseDate(date).getDay()) };
  });
  const bedtime = circularClockStats(nights.map(({ bed }) => bed));
  const wakeTime = circularClockStats(nights.map(({ wake }) => wake));
  const middles = (isWeekend: boolean) =>
    nights.filter((night) => night.isWeekend === isWeekend).map(middleOf);
  const [weekend, weekdays] = [middles(true), middles(false)];
  const canCompare = weekend.length >= 2 && weekdays.length >= 2;
  return {
    nights: nights.length,
    bedtime: bedtime && summary(bedtime),
    wakeTime: wakeTime && summary(wakeTime),
    level:
      bedtime && wakeTime && nights.length >= 3
        ? regularityLevel(Math.max(bedtime.sd, wakeTime.sd))
        : null,
    weekendShiftMinutes: canCompare ? rounded(meanOf(weekend)! - meanOf(weekdays)!) : null,
  };
}
