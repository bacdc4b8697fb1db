import { generateId } from '@/app/shared/ids';
import type { TrainingWeek } from './trainingPlan';

/** The weeks of one plan for another: with ids of their own, and without what became of the sessions. */
export function copyWeeks(weeks: readonly TrainingWeek[], planId: string): TrainingWeek[] {
  const stamps = { synced_at: null, is_dirty: true };
  return weeks.map((week) => {
    const id = generateId();
    const plannedSessions = (week.plannedSessions ?? []).map((session) => ({
      ...session,
      ...stamps,
      id: generateId(),
      training_week_id: id,
      completions: [],
      latestCompletion: null,
    }));
    return { ...week, ...stamps, id, training_plan_id: planId, plannedSessions };
  });
}
