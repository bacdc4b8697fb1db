import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import type { PlanTombstones } from '../wireForms';

interface Part {
  id: string;
  is_dirty?: boolean;
  synced_at?: string | null;
}

/**
 * A merged plan with the weeks and sessions that were made here and that the server does not know
 * yet. What it added has to be pushed again.
 */
export function withUnsentParts(
  stored: TrainingPlan,
  merged: TrainingPlan,
  { weekIds, sessionIds }: PlanTombstones,
): TrainingPlan {
  const isUnsent = (part: Part) => part.is_dirty || (stored.is_dirty && !part.synced_at);
  const missing = <Item extends Part>(
    mine: readonly Item[] = [],
    present: readonly Item[] = [],
    deleted: ReadonlySet<unknown>,
  ) => {
    const ids = new Set(present.map(({ id }) => id));
    return mine.filter((part) => !ids.has(part.id) && !deleted.has(part.id) && isUnsent(part));
  };

  const ownWeeks = new Map((stored.weeks ?? []).map((week) => [week.id, week]));
  let isChanged = false;
  const weeks = (merged.weeks ?? []).map((week) => {
    const own = ownWeeks.get(week.id)?.plannedSessions;
    const added = missing(own, week.plannedSessions, sessionIds);
    if (added.length === 0) return week;
    isChanged = true;
    return { ...week, plannedSessions: [...(week.plannedSessions ?? []), ...added] };
  });
  const addedWeeks = missing(stored.weeks, merged.weeks, weekIds);
  if (!isChanged && addedWeeks.length === 0) return merged;
  return { ...merged, weeks: [...weeks, ...addedWeeks], is_dirty: true, synced_at: null };
}
