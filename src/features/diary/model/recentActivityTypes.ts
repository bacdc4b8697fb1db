import type { ActivityType, DiaryActivity } from './diaryActivity';
import type { DiaryEntry } from './diaryEntry';

/** Distinct types that an athlete used, the latest first, for the shortcuts of the quick forms. */
export function recentActivityTypes(
  entries: readonly DiaryEntry[],
  activitiesOf: (entryId: string) => readonly DiaryActivity[],
  limit = 5,
): ActivityType[] {
  const momentOf = ({ entry_date, entry_time }: DiaryEntry) => `${entry_date} ${entry_time ?? ''}`;
  const newestFirst = [...entries].sort((a, b) => momentOf(b).localeCompare(momentOf(a)));
  const types = new Set<ActivityType>();
  for (const entry of newestFirst) {
    // What the entry itself holds may be from before the last one was added.
    const activities = [...activitiesOf(entry.id), ...(entry.activities ?? [])];
    for (const { activity_type } of activities) types.add(activity_type);
    if (types.size >= limit) break;
  }
  return [...types].slice(0, limit);
}
