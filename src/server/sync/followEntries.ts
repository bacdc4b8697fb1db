import { rowsBy } from '@/data/rows';
import { now, patchRecord } from '@/data/storage/recordChanges';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import { amountOf, doneFigures, isSameFigure } from '@/features/plans/model/diaryFigures';
import { isTrainedStatus } from '@/features/plans/model/planCompletion';
import type { SyncConflict } from '@/shared/syncConflict';

/** A figure that the log of a planned session has from its diary entry. */
interface Followed {
  id: string;
  entryId: string;
  figure: (typeof doneFigures)[number];
}

const doneIn = (activities: readonly DiaryActivity[], { entryId, figure }: Followed) =>
  amountOf(rowsBy(activities, 'diary_entry_id', entryId), figure);

/** Those of logs that were edited here: two people's edits of an entry come to more than either log says. */
export function followedFigures(): Followed[] {
  const { planCompletions, diaryActivities } = useStore.getState();
  return planCompletions.flatMap((log) => {
    const { id, is_dirty, diary_entry_id: entryId } = log;
    if (!is_dirty || !entryId) return [];
    const logs = rowsBy(planCompletions, 'diary_entry_id', entryId);
    if (logs.filter(({ status }) => isTrainedStatus(status)).length !== 1) return [];
    return doneFigures
      .map((figure) => ({ id, entryId, figure }))
      .filter((each) => isSameFigure(log[each.figure], doneIn(diaryActivities, each)));
  });
}

/** Nobody is asked about these: the entry tells them. */
export const isFollowed = (followed: readonly Followed[], { type, id, fields }: SyncConflict) =>
  type === 'plan_completion' &&
  fields?.every((field) => followed.some((each) => each.id === id && each.figure === field));

/** Tells whether a log had to be changed, which is to be sent. */
export function followEntries(followed: readonly Followed[]): Promise<boolean> {
  return storage.change(async (draft) => {
    let hasChanged = false;
    for (const each of followed) {
      const [log] = rowsBy(await draft.rows('planCompletions'), 'id', each.id);
      const done = doneIn(await draft.rows('diaryActivities'), each);
      if (!log || !done || isSameFigure(log[each.figure], done)) continue;
      const patch = { [each.figure]: done, updated_at: now() };
      await patchRecord(draft, 'planCompletions', each.id, patch);
      hasChanged = true;
    }
    return hasChanged;
  });
}
