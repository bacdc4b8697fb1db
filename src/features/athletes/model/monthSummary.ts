import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { sumNumbers } from '@/features/diary/model/sumNumbers';
import { toDateString } from '@/shared/days';
import { formatTotalDuration } from '@/shared/durations';

export interface AthleteMonthSummary {
  /** With one decimal place at most. */
  totalKm: number;
  totalTime: string;
  entriesCount: number;
}

/** The diary since the month began; null for an athlete without an entry in it. */
export function buildAthleteMonthSummary(
  athleteId: string,
  entries: readonly DiaryEntry[],
  activities: readonly DiaryActivity[],
  now: Date = new Date(),
): AthleteMonthSummary | null {
  const firstDay = toDateString(new Date(now.getFullYear(), now.getMonth(), 1));
  const own = entries.filter(
    (entry) => entry.athlete_id === athleteId && entry.entry_date >= firstDay,
  );
  if (own.length === 0) return null;
  const ids = new Set(own.map(({ id }) => id));
  const done = activities.filter((activity) => ids.has(activity.diary_entry_id));
  const kilometres = sumNumbers(done.map((activity) => activity.distance_km));
  return {
    totalKm: Math.round(kilometres * 10) / 10,
    totalTime: formatTotalDuration(sumNumbers(done.map((activity) => activity.duration_minutes))),
    entriesCount: own.length,
  };
}
