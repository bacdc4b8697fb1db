import type { ActivityType } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry, EntryType } from '@/features/diary/model/diaryEntry';
import { fitsSession } from './plannedSport';
import type { PlannedSession } from './trainingPlan';

const trainedTypes: EntryType[] = ['training', 'race', 'post_competition'];

/** Minutes since midnight; null for what is no time. */
function minutesOf(clock: string | null | undefined): number | null {
  const [, hours, minutes] = /^(\d{1,2}):(\d{2})/.exec(clock ?? '') ?? [];
  if (!hours || Number(hours) > 23 || Number(minutes) > 59) return null;
  return Number(hours) * 60 + Number(minutes);
}

/**
 * The entry that most likely tells of the planned session: the nearest one, or without a time the day's first.
 * One without a fitting activity tells of something else, and what was planned would never count. Where only the
 * planned time is given, all activities fit.
 */
export function pickNearestDiaryEntryId(
  entries: readonly DiaryEntry[],
  planned: PlannedSession | string | null,
): string | null {
  const isSession = planned !== null && typeof planned === 'object';
  const start = minutesOf(isSession ? planned.planned_time : planned);
  const [nearest] = entries
    .filter(({ entry_type }) => trainedTypes.includes(entry_type))
    .filter(
      (entry) => !isSession || activityTypesOf(entry).some((type) => fitsSession(type, planned)),
    )
    .map(({ id, entry_time }) => {
      const time = minutesOf(entry_time) ?? Infinity;
      return { id, time, distance: start === null ? 0 : Math.abs(time - start) };
    })
    .sort((a, b) => order(a.distance, b.distance) || order(a.time, b.time) || order(a.id, b.id));
  return nearest?.id ?? null;
}

const activityTypesOf = ({ activities = [], activity_type }: DiaryEntry): ActivityType[] =>
  activities.length > 0
    ? activities.map((activity) => activity.activity_type)
    : activity_type
      ? [activity_type]
      : [];

const order = <Value extends number | string>(a: Value, b: Value) => (a < b ? -1 : a > b ? 1 : 0);
