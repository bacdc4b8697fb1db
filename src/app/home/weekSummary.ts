import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { isSession } from '@/features/diary/model/isSession';
import { isDateInWeek, type Week } from '@/shared/weeks';

export interface WeekSummary {
  entryCount: number;
  /** Kilometres, to a tenth. */
  totalDistance: number;
  /** Minutes. */
  totalDuration: number;
}

type Effort = Pick<DiaryEntry, 'distance_km' | 'duration_minutes'>;

/** What an athlete trained in the week; null for nothing. */
export function weekSummary(
  diary: readonly DiaryEntry[],
  { startDate, endDate }: Week,
): WeekSummary | null {
  const entries = diary.filter(
    (entry) => isSession(entry) && isDateInWeek(entry.entry_date, startDate, endDate),
  );
  if (entries.length === 0) return null;
  const efforts = entries.flatMap((entry): readonly Effort[] =>
    entry.activities?.length ? entry.activities : [entry],
  );
  const sum = (field: keyof Effort) =>
    efforts.reduce((total, effort) => total + (effort[field] || 0), 0);
  return {
    entryCount: entries.length,
    totalDistance: Math.round(sum('distance_km') * 10) / 10,
    totalDuration: sum('duration_minutes'),
  };
}
