import type { TrainingWeek } from '@/features/plans/model/trainingPlan';

type Row = { id: string };
/** What a row said before an edit: nothing of one that was added, all of one that was removed. */
type FormerRow = Row & Record<string, unknown>;

/** Set by whoever stores a row, not by the user. */
export const rowStamps: ReadonlySet<string> = new Set([
  'is_dirty',
  'synced_at',
  'created_at',
  'updated_at',
  'revision',
]);

export const isSameValue = (one: unknown, other: unknown) =>
  one === other || JSON.stringify(one ?? null) === JSON.stringify(other ?? null);

/** Of rows that travel inside their record, those that an edit has touched, as they were before it. */
export function formerRows(before: readonly Row[], after: readonly Row[]): FormerRow[] {
  const left = new Map(before.map((row) => [row.id, row]));
  const touched = after.flatMap((row): FormerRow[] => {
    const old = left.get(row.id);
    left.delete(row.id);
    if (!old) return [{ id: row.id }];
    const former = old === row ? {} : formerFields(old, row);
    return Object.keys(former).length > 0 ? [{ ...former, id: row.id }] : [];
  });
  const removed = [...left.values()].map((row) => ({ ...formerFields(row, {}), id: row.id }));
  return [...touched, ...removed];
}

/** The ids of those that were there before the edits. */
export function correctedRows(former: readonly unknown[] = []): string[] {
  const rows = former as readonly FormerRow[];
  const added = new Set(rows.filter((row) => Object.keys(row).length === 1).map(({ id }) => id));
  return [...new Set(rows.map(({ id }) => id))].filter((id) => !added.has(id));
}

/** The way back; of several edits the last one goes first. */
export function rowsBefore<Item extends Row>(
  after: readonly Item[],
  former: readonly unknown[],
): Item[] {
  const rows = new Map<string, Item>(after.map((row) => [row.id, row]));
  for (const { id, ...fields } of [...former].reverse() as FormerRow[]) {
    if (Object.keys(fields).length === 0) rows.delete(id);
    else rows.set(id, { ...rows.get(id), ...fields, id } as Item);
  }
  return [...rows.values()];
}

function formerFields(old: object, row: object): Record<string, unknown> {
  const [before, after] = [old, row] as Record<string, unknown>[];
  const changed = Object.keys({ ...old, ...row }).filter(
    (field) => !rowStamps.has(field) && !isSameValue(before![field], after![field]),
  );
  return Object.fromEntries(changed.map((field) => [field, before![field] ?? null]));
}

/** A plan's weeks and planned sessions in one list, each session naming the week that it stands in. */
export const partsOfWeeks = (weeks: readonly TrainingWeek[] = []): Row[] =>
  weeks.flatMap(({ plannedSessions = [], ...week }) => [
    week,
    ...plannedSessions.map((session) =>
      // What was not touched stays the same object, and so needs no comparison.
      session.training_week_id === week.id ? session : { ...session, training_week_id: week.id },
    ),
  ]);

type Part = ReturnType<typeof partsOfWeeks>[number] & { training_week_id?: string };

export const weeksOfParts = (parts: readonly Part[]): TrainingWeek[] =>
  parts
    .filter(({ training_week_id }) => !training_week_id)
    .map((week) => {
      const plannedSessions = parts.filter((part) => part.training_week_id === week.id);
      return { ...week, plannedSessions } as unknown as TrainingWeek;
    });
