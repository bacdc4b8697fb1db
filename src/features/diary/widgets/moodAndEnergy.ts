import { lastNDayKeys } from '@/shared/days';
import { meanOf } from '@/shared/mean';
import type { DiaryEntry } from '../model/diaryEntry';

interface TrendDay {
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
      mood: meanOf(ofDay.map(({ mood }) => mood)),
      energy: meanOf(ofDay.map(({ energy_level }) => energy_level)),
    };
  });
}
