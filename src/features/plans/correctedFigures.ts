import { rowsBy } from '@/data/rows';
import type { Draft } from '@/data/storage/draft';
import { now, patchRecord } from '@/data/storage/recordChanges';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import { amountOf, type Done, diaryFigures, doneFigures, isSameFigure } from './model/diaryFigures';
import { isTrainedStatus, type PlanCompletion } from './model/planCompletion';

/** Plan and diary tell the same of a training: where they agreed, a correction of one reaches the other. */

type Figures = { [field: string]: unknown };

const figures = Object.entries(diaryFigures) as [keyof typeof diaryFigures, string][];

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
  const [entry] = rowsBy(await draft.rows('diaryEntries'), 'id', id);
  const activities = rowsBy(await draft.rows('diaryActivities'), 'diary_entry_id', id);
  const [activity] = activities;
  if (!entry || !activity || activities.length > 1) return;
  if (activity.health_source_id || activity.zone_splits?.length) return;
  const correctionOf = (row: object) => {
    const news = figures.filter(
      ([figure, field]) =>
        field in row &&
        after[figure] != null &&
        !isSameFigure(after[figure], before[figure]) &&
        isSameFigure((row as Figures)[field], before[figure]),
    );
    return Object.fromEntries(news.map(([figure, field]) => [field, after[figure]]));
  };
  for (const [name, row] of [
    ['diaryEntries', entry],
    ['diaryActivities', activity],
  ] as const) {
    const patch = correctionOf(row);
    if (Object.keys(patch).length === 0) continue;
    await patchRecord(draft, name, row.id, { ...patch, updated_at: now() });
  }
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
  const told = {
    actual_duration_minutes: [amountOf(activities, 'actual_duration_minutes')],
    actual_distance_km: [amountOf(activities, 'actual_distance_km')],
    rpe: activities.map(({ intensity }) => intensity),
  };
  for (const log of rowsBy(await draft.rows('planCompletions'), 'diary_entry_id', entryId)) {
    const known = figures.filter(
      ([figure]) => log[figure] && told[figure].some((value) => isSameFigure(value, log[figure])),
    );
    if (known.length === 0) continue;
    const patch = Object.fromEntries(known.map(([figure]) => [figure, null]));
    await patchRecord(draft, 'planCompletions', log.id, { ...patch, updated_at: now() });
  }
}
