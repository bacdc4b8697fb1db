import { lastNDayKeys } from '@/app/shared/days';
import type { DiaryEntry } from '../model/diaryEntry';

export interface TrendDay {
  date: string;
  mood: number | null;
  energy: number | null;
}

/** The days up to today, each with the mean of what its entries say. */
export function moodAndEnergy(
  entries: readonly DiaryEntry[],
  dayCount: number,
  now = new Date(),
): TrendDay[] {
  return lastNDayKeys(dayCount, now).map((date) => {
    const ofDay = entries.filter(({ entry_date }) => entry_date === date);
    return {
      date,
      mood: mean(ofDay.map(({ mood }) => mood)),
      energy: mean(ofDay.map(({ energy_level }) => energy_level)),
    };
  });
}

/** Of those that there are. */
export function mean(values: readonly (number | null | undefined)[]): number | null {
  const given = values.filter((value) => value !== null && value !== undefined);
  return given.length > 0 ? given.reduce((sum, value) => sum + value, 0) / given.length : null;
}
