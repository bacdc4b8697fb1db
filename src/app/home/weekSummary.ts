import { isDateInWeek, type Week } from '@/app/shared/weeks';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';

export interface WeekSummary {
  entryCount: number;
  /** Kilometres, to a tenth. */
  totalDistance: number;
  /** Minutes. */
  totalDuration: number;
}

type Effort = Pick<DiaryEntry, 'distance_km' | 'duration_minutes'>;

/**
 * What an athlete logged in the week; null for nothing. The stored entries count, as they are now;
 * the fetched ones only give activities to those that have none here.
 */
export function weekSummary(
  stored: readonly DiaryEntry[],
  fetched: readonly DiaryEntry[],
  { startDate, endDate }: Week,
): WeekSummary | null {
  const entries = stored.filter(
    ({ entry_type, entry_date }) =>
      entry_type !== 'daily_check_in' && isDateInWeek(entry_date, startDate, endDate),
  );
  if (entries.length === 0) return null;
  const efforts = entries.flatMap((entry): readonly Effort[] => {
    const activities = entry.activities?.length
      ? entry.activities
      : fetched.find(({ id }) => id === entry.id)?.activities;
    return activities?.length ? activities : [entry];
  });
  const sum = (field: keyof Effort) =>
    efforts.reduce((total, effort) => total + (effort[field] || 0), 0);
  return {
    entryCount: entries.length,
    totalDistance: Math.round(sum('distance_km') * 10) / 10,
    totalDuration: sum('duration_minutes'),
  };
}
