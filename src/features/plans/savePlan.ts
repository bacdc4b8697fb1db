import { contentOf } from '@/data/lostRecord';
import type { Draft } from '@/data/storage/draft';
import { appendRecord, now } from '@/data/storage/recordChanges';
import { type RecordEdit, RecordGone, writeEdit } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { generateId } from '@/shared/ids';
import { snapToWeekStart } from '@/shared/weeks';
import { type EditedWeeks, isSameList, weeksToSave } from './editor/weeksToSave';
import { copyWeeks, planEnd } from './model/buildAttachedPlan';
import { plansToArchiveOnActivate } from './model/planStatus';
import type { TrainingPlan } from './model/trainingPlan';
import { setPlanStatus } from './setPlanStatus';

export type PlanValues = Pick<
  TrainingPlan,
  'name' | 'description' | 'type' | 'athlete_id' | 'start_date'
>;
type PlanEdit = RecordEdit<TrainingPlan, PlanValues>;

/** What the editor makes is a template; only `AssignPlan` makes the plan of an athlete. */
const newTemplate = {
  status: 'draft',
  athlete_id: null,
  start_date: null,
  end_date: null,
  is_template: true,
  is_public: false,
} as const;

/**
 * Writes what the user did in the editor, in one step. Gives the id of the plan to be shown next: for
 * another athlete the plan is copied, since its logs belong to the first one.
 */
export function savePlan(edit: PlanEdit, edited: EditedWeeks): Promise<string> {
  return storage.change((draft) =>
    edit.shown ? changePlan(draft, edit, edited) : addTemplate(draft, edit, edited),
  );
}

async function addTemplate(draft: Draft, edit: PlanEdit, edited: EditedWeeks): Promise<string> {
  const { id, userId: user_id, changes } = edit;
  // Of a plan that was deleted while the user edited it.
  const lost = (changes as Partial<TrainingPlan>).weeks;
  const { weeks } = weeksToSave(id, edited, lost);
  await writeEdit(
    draft,
    'trainingPlans',
    {
      id,
      userId: user_id,
      changes: { goals: null, settings: null, ...changes, ...newTemplate },
    },
    { ...newTemplate, user_id, weeks: lost ? copyWeeks(weeks, id) : weeks },
  );
  return id;
}

async function changePlan(draft: Draft, edit: PlanEdit, edited: EditedWeeks): Promise<string> {
  const { id } = edit;
  const stored = (await draft.rows('trainingPlans')).find((plan) => plan.id === id);
  if (!stored || !edit.shown) throw new RecordGone();
  const { weeks, isWrittenOver } = weeksToSave(id, edited, stored.weeks);
  const changes: Partial<TrainingPlan> = {
    ...edit.changes,
    ...(!isSameList(weeks, stored.weeks) && { weeks }),
  };
  const plan = { ...stored, ...changes };
  if (!plan.is_template) {
    // Another week start of the user's moves no plan that runs already.
    const { start_date, end_date } = planDays(plan, changes.start_date !== undefined);
    if (start_date !== stored.start_date) changes.start_date = start_date;
    if (end_date !== stored.end_date) changes.end_date = end_date;
  }
  const athleteId = changes.athlete_id;
  if (stored.athlete_id && athleteId && athleteId !== stored.athlete_id) {
    const copyId = generateId();
    const stamps = { id: copyId, created_at: now(), updated_at: now() };
    const copy = {
      ...contentOf(stored),
      ...changes,
      weeks: copyWeeks(weeks, copyId),
      ...stamps,
    } as TrainingPlan;
    const plans = await draft.rows('trainingPlans');
    const givingWay = copy.status === 'active' ? plansToArchiveOnActivate(copy, plans) : [];
    for (const each of [...givingWay, id]) await setPlanStatus(draft, each, 'archived');
    await appendRecord(draft, 'trainingPlans', copy);
    return copyId;
  }
  // The weeks are merged already: only what both have changed is a conflict.
  const shown = isWrittenOver ? edit.shown : { ...edit.shown, weeks: stored.weeks };
  await writeEdit(draft, 'trainingPlans', { ...edit, shown, changes }, stored);
  return id;
}

/** A new start is the first day of a week, by the week of the user who saves the plan. */
export function planDays(
  { start_date, weeks = [] }: Pick<TrainingPlan, 'start_date' | 'weeks'>,
  isNewStart: boolean,
) {
  if (!start_date) return { start_date: null, end_date: null };
  const weekStart = useStore.getState().user?.week_start_day;
  const first = isNewStart ? snapToWeekStart(start_date, weekStart) : start_date;
  return { start_date: first, end_date: weeks.length > 0 ? planEnd(first, weeks.length) : null };
}
