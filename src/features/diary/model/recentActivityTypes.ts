import type { ActivityType, DiaryActivity } from './diaryActivity';
import type { DiaryEntry } from './diaryEntry';

/** Distinct types that the entries' athlete used, for the shortcuts of the quick forms. */
export function recentActivityTypes(
  entries: readonly DiaryEntry[],
  activities: readonly DiaryActivity[],
  limit = 5,
): ActivityType[] {
  const ids = new Set(entries.map((entry) => entry.id));
  const types = new Set<ActivityType>();
  for (const activity of activities) {
    if (types.size >= limit) break;
    if (ids.has(activity.diary_entry_id)) types.add(activity.activity_type);
  }
  const newestFirst = [...entries].sort((a, b) => b.entry_date.localeCompare(a.entry_date));
  for (const { activity_type } of newestFirst.flatMap((entry) => entry.activities ?? [])) {
    if (types.size >= limit) break;
    types.add(activity_type);
  }
  return [...types];
}
