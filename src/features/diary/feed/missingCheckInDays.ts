import { lastNDayKeys } from '@/shared/days';
import { findDailyWellnessEntry } from '../model/dailyWellness';
import type { DiaryEntry } from '../model/diaryEntry';

/** The latest days on which an athlete has not said how they felt, oldest first. */
export function missingCheckInDays(
  entries: readonly DiaryEntry[],
  days = 7,
  now: Date = new Date(),
): string[] {
  const keys = lastNDayKeys(days, now);
  const recent = entries.filter(({ entry_date }) => entry_date >= keys[0]!);
  return keys.filter(
    (day) => !findDailyWellnessEntry(recent.filter(({ entry_date }) => entry_date === day)),
  );
}
