import { changedFields } from '@/data/storage/recordEdit';
import { generateId } from '@/shared/ids';
import type { PlannedSession, TrainingWeek } from '../model/trainingPlan';
import { mergeExternalPlanChanges, sessionsById } from './mergeExternalPlanChanges';
import {
  type PlanSessionForm,
  type PlanWeekForm,
  sessionToForm,
  sessionValuesOf,
  weekToForm,
  weekValuesOf,
} from './planForms';

export interface EditedWeeks {
  /** As the user leaves them. */
  weeks: readonly PlanWeekForm[];
  /** As they came into the form. */
  shownWeeks: readonly PlanWeekForm[];
}

const edited = { synced_at: null, is_dirty: true };

/**
 * The user's edits over the weeks that are stored by now. What the user left as shown keeps its stored
 * value, and rows without any edit stay the same rows.
 */
export function weeksToSave(
  planId: string,
  { weeks, shownWeeks }: EditedWeeks,
  stored: readonly TrainingWeek[] = [],
): {
  weeks: TrainingWeek[];
  /** The user has changed something that was changed elsewhere, too, since it was shown. */
  isWrittenOver: boolean;
} {
  const shown = mergeExternalPlanChanges(shownWeeks, stored).weeks;
  const merged = mergeExternalPlanChanges(weeks, stored, shownWeeks).weeks;
  const order = inOrder(merged, shown, stored);
  let { isWrittenOver } = order;

  const storedWeeks = new Map(stored.map((week) => [week.id, week]));
  const shownWeekOf = new Map(shown.map((week) => [week.id, week]));
  const storedSessions = new Map(
    stored.flatMap(({ plannedSessions = [] }) => plannedSessions.map((row) => [row.id, row])),
  );
  const shownSessions = sessionsById(shown);

  /** The form with the stored values of whatever was left as shown; null where nothing was edited. */
  const settled = <Form extends object>(mine: Form, before: Form, now: Form): Form | null => {
    if (mine === before) return null;
    const changes = changedFields(mine, before);
    const open = Object.keys(changedFields(changes, now)) as (keyof Form)[];
    if (open.length === 0) return null;
    if (open.some((name) => now[name] !== before[name])) isWrittenOver = true;
    return { ...now, ...changes };
  };

  const sessionToSave = (form: PlanSessionForm, weekId: string, place: number): PlannedSession => {
    const row = storedSessions.get(form.id);
    const links = { training_week_id: weekId, sort_order: place };
    if (!row) {
      // The server refuses the id of one that was deleted elsewhere.
      const id = shownSessions.has(form.id) ? generateId() : form.id;
      return { id, ...links, ...sessionValuesOf(form), completions: [], ...edited };
    }
    const now = sessionToForm(row);
    const values = settled(form, shownSessions.get(form.id) ?? now, now);
    if (values) return { ...row, ...sessionValuesOf(values), ...links, ...edited };
    const isInPlace = row.training_week_id === weekId && (row.sort_order ?? place) === place;
    return isInPlace ? row : { ...row, ...links, ...edited };
  };

  const isGone = ({ id }: { id: string }, rows: ReadonlyMap<string, unknown>) => !rows.has(id);
  const result: TrainingWeek[] = [];
  for (const form of order.weeks) {
    const row = storedWeeks.get(form.id);
    const before = shownWeekOf.get(form.id);
    // Deleted elsewhere: it stays deleted unless the user has worked on it.
    if (!row && before && isSame(form, before)) continue;
    const id = row || !before ? form.id : generateId();
    const sessions = form.sessions.filter((session) => {
      const asShown = shownSessions.get(session.id);
      const isLeft = asShown && isGone(session, storedSessions) && isSame(session, asShown);
      return !row || !isLeft;
    });
    const plannedSessions = sessions.map((session, place) => sessionToSave(session, id, place));
    const week_number = result.length + 1;
    if (!row) {
      const links = { id, training_plan_id: planId, week_number };
      result.push({ ...links, ...weekValuesOf(form), plannedSessions, ...edited });
      continue;
    }
    const now = contentOf(weekToForm(row));
    const values = settled(contentOf(form), before ? contentOf(before) : now, now);
    const changes = {
      ...(values && weekValuesOf({ ...values, sessions: [] }, row.targets)),
      ...(row.week_number !== week_number && { week_number }),
      ...(!isSameList(plannedSessions, row.plannedSessions) && { plannedSessions }),
    };
    result.push(Object.keys(changes).length > 0 ? { ...row, ...changes, ...edited } : row);
  }
  return { weeks: result, isWrittenOver };
}

const contentOf = ({ sessions, ...week }: PlanWeekForm) => week;

const isSame = (one: object, other: object) =>
  one === other || JSON.stringify(one) === JSON.stringify(other);

export const isSameList = (one: readonly unknown[], other: readonly unknown[] = []) =>
  one.length === other.length && one.every((row, place) => row === other[place]);

/** An order that only others have changed stays theirs; a new week follows the one before it. */
function inOrder(
  weeks: readonly PlanWeekForm[],
  shown: readonly PlanWeekForm[],
  stored: readonly TrainingWeek[],
): { weeks: readonly PlanWeekForm[]; isWrittenOver: boolean } {
  const places = new Map(
    [...stored]
      .sort((one, other) => one.week_number - other.week_number)
      .map(({ id }, place) => [id, place]),
  );
  const present = new Set(weeks.map(({ id }) => id));
  const common = (list: readonly PlanWeekForm[]) =>
    list.flatMap(({ id }) => (present.has(id) && places.has(id) ? places.get(id)! : []));
  const isSorted = (list: readonly number[]) =>
    list.every((place, index) => index === 0 || place > list[index - 1]!);
  const shownOrder = common(shown);
  if (isSorted(shownOrder)) return { weeks, isWrittenOver: false };
  const mine = common(weeks);
  if (mine.join() !== shownOrder.join()) return { weeks, isWrittenOver: !isSorted(mine) };
  let last = -1;
  const sorted = weeks.map((week) => {
    last = places.get(week.id) ?? last;
    return { week, place: last };
  });
  sorted.sort((one, other) => one.place - other.place);
  return { weeks: sorted.map(({ week }) => week), isWrittenOver: false };
}
