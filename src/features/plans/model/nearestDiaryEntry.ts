import type { DiaryEntry, EntryType } from '@/features/diary/model/diaryEntry';

const trainedTypes: EntryType[] = ['training', 'race', 'post_competition'];

/** Minutes since midnight; null for what is no time. */
function minutesOf(clock: string | null | undefined): number | null {
  const [, hours, minutes] = /^(\d{1,2}):(\d{2})/.exec(clock ?? '') ?? [];
  if (!hours || Number(hours) > 23 || Number(minutes) > 59) return null;
  return Number(hours) * 60 + Number(minutes);
}

/** The entry that most likely tells of a session planned for this time; without a time, the day's first. */
export function pickNearestDiaryEntryId(
  entries: readonly DiaryEntry[],
  plannedTime: string | null | undefined,
): string | null {
  const planned = minutesOf(plannedTime);
  const [nearest] = entries
    .filter(({ entry_type }) => trainedTypes.includes(entry_type))
    .map(({ id, entry_time }) => {
      const time = minutesOf(entry_time) ?? Infinity;
      return { id, time, distance: planned === null ? 0 : Math.abs(time - planned) };
    })
    .sort((a, b) => order(a.distance, b.distance) || order(a.time, b.time) || order(a.id, b.id));
  return nearest?.id ?? null;
}

const order = <Value extends number | string>(a: Value, b: Value) => (a < b ? -1 : a > b ? 1 : 0);
