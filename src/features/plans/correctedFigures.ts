import { rowsBy } from '@/data/rows';
import type { Draft } from '@/data/storage/draft';
import { now, patchRecord } from '@/data/storage/recordChanges';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import { amountOf, type Done, diaryFigures, doneFigures, isSameFigure } from './model/diaryFigures';
import { isTrainedStatus, type PlanCompletion } from './model/planCompletion';

/** Plan and diary tell the same of a training: where they agreed, a correction of one reaches the other. */

const figures = Object.entries(diaryFigures) as [
  keyof typeof diaryFigures,
  (typeof diaryFigures)[keyof typeof diaryFigures],
][];

/**
 * An entry of several activities doesn't say which of them the session was. What was measured stays, and so do minutes
 * and kilometres that were told by zone: the load comes from those.
 */
export async function correctEntry(
  draft: Draft,
  before: PlanCompletion,
  after: PlanCompletion,
): Promise<void> {
  const { diary_entry_id: id } = after;
  if (!id || id !== before.diary_entry_id) return;
  const [activity, ...others] = rowsBy(await draft.rows('diaryActivities'), 'diary_entry_id', id);
  if (!activity || others.length > 0) return;
  if (activity.health_source_id || activity.zone_splits?.length) return;
  const news = figures.filter(
    ([figure, field]) =>
      after[figure] != null &&
      !isSameFigure(after[figure], before[figure]) &&
      isSameFigure(activity[field], before[figure]),
  );
  if (news.length === 0) return;
  const patch = Object.fromEntries(news.map(([figure, field]) => [field, after[figure]]));
  await patchRecord(draft, 'diaryActivities', activity.id, { ...patch, updated_at: now() });
}

/** An entry that tells of several sessions doesn't say what was done of each. */
export async function correctLog(
  draft: Draft,
  entryId: string,
  before: readonly Done[],
  after: readonly Done[],
): Promise<void> {
  const completions = rowsBy(await draft.rows('planCompletions'), 'diary_entry_id', entryId);
  const [log, ...others] = completions.filter(({ status }) => isTrainedStatus(status));
  if (!log || others.length > 0) return;
  const patch: Partial<PlanCompletion> = {};
  for (const figure of doneFigures) {
    const [doneBefore, done] = [amountOf(before, figure), amountOf(after, figure)];
    if (done && !isSameFigure(done, doneBefore) && isSameFigure(log[figure], doneBefore)) {
      patch[figure] = done;
    }
  }
  if (Object.keys(patch).length === 0) return;
  await patchRecord(draft, 'planCompletions', log.id, { ...patch, updated_at: now() });
}

/** The entry has become private. Figures that stand in a log alone were told to the plan, and stay there. */
export async function withdrawFigures(
  draft: Draft,
  entryId: string,
  activities: readonly DiaryActivity[],
): Promise<void> {
  const told = figures.filter(([, field]) => activities.some((activity) => activity[field]));
  if (told.length === 0) return;
  const patch = Object.fromEntries(told.map(([figure]) => [figure, null]));
  for (const { id } of rowsBy(await draft.rows('planCompletions'), 'diary_entry_id', entryId)) {
    await patchRecord(draft, 'planCompletions', id, { ...patch, updated_at: now() });
  }
}
