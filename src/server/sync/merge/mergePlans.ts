import { plannedSessionIds } from '@/data/storage/cascadingDeletes';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import type { PlanTombstones } from '../wireForms';

interface Part {
  id: string;
  is_dirty?: boolean;
  synced_at?: string | null;
}

/**
 * A merged plan with the weeks and sessions that were made here and that the server does not know
 * yet. What it added has to be pushed again. A session that was moved here alone stays in the
 * server's week: it must not stand in two.
 */
export function withUnsentParts(
  stored: TrainingPlan,
  merged: TrainingPlan,
  { weekIds, sessionIds }: PlanTombstones,
): TrainingPlan {
  const isUnsent = (part: Part) => part.is_dirty || (stored.is_dirty && !part.synced_at);
  const known = new Set([
    ...plannedSessionIds(merged),
    ...(merged.weeks ?? []).map(({ id }) => id),
  ]);
  const missing = <Item extends Part>(
    mine: readonly Item[] = [],
    deleted: ReadonlySet<unknown>,
  ): Item[] =>
    mine.filter((part) => !known.has(part.id) && !deleted.has(part.id) && isUnsent(part));

  const ownWeeks = new Map((stored.weeks ?? []).map((week) => [week.id, week]));
  let isChanged = false;
  const weeks = (merged.weeks ?? []).map((week) => {
    const added = missing(ownWeeks.get(week.id)?.plannedSessions, sessionIds);
    if (added.length === 0) return week;
    isChanged = true;
    return { ...week, plannedSessions: [...(week.plannedSessions ?? []), ...added] };
  });
  const addedWeeks = missing(stored.weeks, weekIds).map((week) => ({
    ...week,
    plannedSessions: week.plannedSessions?.filter(
      ({ id }) => !known.has(id) && !sessionIds.has(id),
    ),
  }));
  if (!isChanged && addedWeeks.length === 0) return merged;
  return { ...merged, weeks: [...weeks, ...addedWeeks], is_dirty: true, synced_at: null };
}

/** The planned sessions that no plan holds any more. */
export function sessionsLostIn(
  before: readonly TrainingPlan[],
  after: readonly TrainingPlan[],
): Set<string> {
  const untouched = new Set(after);
  const lost = new Set(before.filter((plan) => !untouched.has(plan)).flatMap(plannedSessionIds));
  if (lost.size > 0) for (const id of after.flatMap(plannedSessionIds)) lost.delete(id);
  return lost;
}
