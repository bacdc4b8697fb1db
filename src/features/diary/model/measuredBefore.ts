import type { DiaryActivity } from './diaryActivity';
import type { DiaryEntry } from './diaryEntry';

const RECENT = 30;

type Measured = Pick<DiaryActivity, 'heart_rate_avg' | 'heart_rate_max' | 'calories'>;

export const hasHeartRate = (done: Measured) =>
  done.heart_rate_avg != null || done.heart_rate_max != null;
export const hasCalories = (done: Measured) => done.calories != null;

/** Whether the athlete has lately noted what a watch measures; all entries are theirs. */
export function measuredBefore(
  entries: readonly DiaryEntry[],
  activitiesOf: (entryId: string) => readonly DiaryActivity[],
) {
  const recent = [...entries]
    .sort((a, b) => (b.entry_date > a.entry_date ? 1 : -Number(b.entry_date < a.entry_date)))
    .slice(0, RECENT)
    .flatMap((entry): readonly Measured[] => [entry, ...activitiesOf(entry.id)]);
  return { heartRate: recent.some(hasHeartRate), calories: recent.some(hasCalories) };
}
