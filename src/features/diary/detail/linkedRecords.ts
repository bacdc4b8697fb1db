import { rowsBy } from '@/data/rows';
import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import type { PlannedSession, TrainingPlan } from '@/features/plans/model/trainingPlan';
import type { DiaryEntry } from '../model/diaryEntry';

/** Of the entry and of its activities, each once. */
export function linkedSessionIds(entry: DiaryEntry): string[] {
  const { shooting_session_ids, activities = [] } = entry;
  const ofActivities = activities.flatMap((activity) => activity.shooting_session_ids ?? []);
  return [...new Set([...(shooting_session_ids ?? []), ...ofActivities])];
}

interface PlanOfEntry {
  plan: TrainingPlan;
  session: PlannedSession;
  completion: PlanCompletion;
}

/** The planned sessions that the entry tells of, as far as their plans are here. */
export function plansOfEntry(
  entryId: string,
  completions: readonly PlanCompletion[],
  plans: readonly TrainingPlan[],
): PlanOfEntry[] {
  return rowsBy(completions, 'diary_entry_id', entryId).flatMap((completion) => {
    for (const plan of plans) {
      const session = plan.weeks
        ?.flatMap(({ plannedSessions = [] }) => plannedSessions)
        .find(({ id }) => id === completion.planned_session_id);
      if (session) return [{ plan, session, completion }];
    }
    return [];
  });
}
