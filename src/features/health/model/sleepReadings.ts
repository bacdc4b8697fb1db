import { resolveDailyWellnessSourceByDate } from '@/features/diary/model/dailyWellness';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { DailySleep } from '@/features/health/model/dailySleep';
import { addDays, toDateString } from '@/shared/days';
import { meanOf } from '@/shared/mean';

/** A night, as it was measured or as the diary tells it. */
export type SleepReading = Pick<DailySleep, 'date' | 'sleep_hours' | 'sleep_quality' | SleepStage>;

type SleepStage =
  'deep_sleep_minutes' | 'rem_sleep_minutes' | 'light_sleep_minutes' | 'awake_minutes';

/** Oldest first, one a day: a stored night counts before what the diary says. */
export function resolveSleepReadings(
  sleeps: readonly DailySleep[],
  entries: readonly DiaryEntry[] = [],
): SleepReading[] {
  const readings = new Map<string, SleepReading>();
  for (const [date, entry] of resolveDailyWellnessSourceByDate(entries, 'sleep_hours')) {
    const { sleep_hours, sleep_quality = null } = entry;
    readings.set(date, { date, sleep_hours: sleep_hours!, sleep_quality });
  }
  for (const sleep of sleeps) readings.set(sleep.date, sleep);
  return [...readings.values()].sort((a, b) => (a.date < b.date ? -1 : 1));
}

/** Of the day and so many days before it. */
export function recentNights(
  sleeps: readonly SleepReading[],
  days: number,
  end: Date,
): SleepReading[] {
  const [from, to] = [toDateString(addDays(end, -days)), toDateString(end)];
  return sleeps.filter(({ date }) => date >= from && date <= to);
}

export const calculateAverageSleepHours = (
  sleeps: readonly SleepReading[],
  days = 7,
  end = new Date(),
): number | null => meanOf(recentNights(sleeps, days, end).map(({ sleep_hours }) => sleep_hours));

/** The night that ended today, else the one before. */
export function getRecentSleep<Sleep extends SleepReading>(
  sleeps: readonly Sleep[],
  now = new Date(),
): Sleep | null {
  const of = (date: Date) => sleeps.find((sleep) => sleep.date === toDateString(date));
  return of(now) ?? of(addDays(now, -1)) ?? null;
}
