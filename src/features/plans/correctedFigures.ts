import { rowsBy } from '@/data/rows';
import type { Draft } from '@/data/storage/draft';
import { now, patchRecord } from '@/data/storage/recordChanges';
import { amountOf, type Done, diaryFigures, figures, isSameFigure } from './model/diaryFigures';
import { isTrainedStatus, type PlanCompletion } from './model/planCompletion';

/** Plan and diary tell the same of a training: where they agreed, a correction of one reaches the other. */
const reaches = (other: unknown, before: unknown, after: unknown) =>
  after != null && !isSameFigure(after, before) && isSameFigure(other, before);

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
  const news = figures.filter((figure) =>
    reaches(activity[diaryFigures[figure]], before[figure], after[figure]),
  );
  if (news.length === 0) return;
  const patch = Object.fromEntries(news.map((figure) => [diaryFigures[figure], after[figure]]));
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
  const news = figures.filter((figure) =>
    reaches(log[figure], amountOf(before, figure), amountOf(after, figure)),
  );
  if (news.length === 0) return;
  const patch = Object.fromEntries(news.map((figure) => [figure, amountOf(after, figure)]));
  await patchRecord(draft, 'planCompletions', log.id, { ...patch, updated_at: now() });
}

/** The entry has become private. Figures that stand in a log alone were told to the plan, and stay there. */
export async function withdrawFigures(
  draft: Draft,
  entryId: string,
  activities: readonly Done[],
): Promise<void> {
  for (const log of rowsBy(await draft.rows('planCompletions'), 'diary_entry_id', entryId)) {
    const told = figures.filter((figure) =>
      [amountOf(activities, figure), ...activities.map((each) => each[diaryFigures[figure]])].some(
        (value) => value && isSameFigure(value, log[figure]),
      ),
    );
    if (told.length === 0) continue;
    const patch = Object.fromEntries(told.map((figure) => [figure, null]));
    await patchRecord(draft, 'planCompletions', log.id, { ...patch, updated_at: now() });
  }
}
