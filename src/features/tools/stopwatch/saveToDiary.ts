import { useStore } from '@/data/store/useStore';
import { usualVisibility } from '@/features/account/model/user';
import type { ActivityType } from '@/features/diary/model/diaryActivity';
import { saveEntry } from '@/features/diary/saveEntry';
import { i18n } from '@/i18n';
import { generateId } from '@/shared/ids';
import { buildStopwatchDiaryEntry } from './model/diaryLaps';
import { type StopwatchSaveRecord, saveStopwatchDiarySaveRecord } from './model/saveRecord';
import type { Stopwatch } from './model/stopwatch';

/** Of a save that has not succeeded yet: the next attempt must not make a second entry. */
let attempt: { stopwatchId: string; entryId: string; activityId: string } | undefined;

/** Makes an entry of the stopwatch as it stands. Fails like `saveEntry`. */
export async function saveToDiary(
  stopwatch: Stopwatch,
  athleteId: string,
  activityType: ActivityType,
): Promise<StopwatchSaveRecord> {
  const { id: stopwatchId, laps } = stopwatch.getState();
  const session = { laps, elapsedMs: stopwatch.elapsedMs };
  if (attempt?.stopwatchId !== stopwatchId) {
    attempt = { stopwatchId, entryId: generateId(), activityId: generateId() };
  }
  const { entryId, activityId } = attempt;
  const { user } = useStore.getState();
  const now = new Date();
  const { t } = i18n;
  const { activities, ...changes } = buildStopwatchDiaryEntry({
    ...session,
    ...{ athleteId, activityType, entryId, activityId, now },
    userId: user?.id ?? '',
    visibility: usualVisibility(user),
    title: t('stopwatch.diaryEntryTitle'),
    labels: {
      total: t('stopwatch.total'),
      laps: t('stopwatch.summaryLaps'),
      lap: t('stopwatch.lap'),
      best: t('stopwatch.best'),
      worst: t('stopwatch.worst'),
      average: t('stopwatch.average'),
    },
    labelled: (label, value) => t('common.labelled', { label, value }),
  });
  await saveEntry({ id: entryId, userId: changes.user_id, changes, activities });
  attempt = undefined;
  const record = { stopwatchId, diaryEntryId: entryId, athleteId, savedAt: now.getTime() };
  await saveStopwatchDiarySaveRecord(record);
  return record;
}
