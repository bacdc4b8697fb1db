import { rowsBy } from '@/data/rows';
import type { Athlete } from '@/features/athletes/model/athlete';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { thresholdResolverFor } from './model/thresholdHeartRate';
import { buildDailyTss, type DailyTss } from './model/trainingLoad';

/** By one athlete's entries; their own copies of activities count only where there are no records. */
export function dailyTssOf(
  athlete: Athlete | null | undefined,
  entries: readonly DiaryEntry[],
  activities: readonly DiaryActivity[],
  now = new Date(),
): DailyTss {
  const complete = entries.map((entry) => {
    const own = rowsBy(activities, 'diary_entry_id', entry.id);
    return { ...entry, activities: own.length > 0 ? own : entry.activities };
  });
  return buildDailyTss(complete, thresholdResolverFor(athlete, now));
}
