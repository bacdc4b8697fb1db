import { rowsBy } from '@/data/rows';
import type { Athlete } from '@/features/athletes/model/athlete';
import { selectActivePlan, selectPlannedSessionsForDate } from '../model/activePlan';
import { type ComplianceStatus, getDayCompliance } from '../model/compliance';
import type { PlanCompletion } from '../model/planCompletion';
import type { TrainingPlan } from '../model/trainingPlan';

interface Records {
  athletes: readonly Athlete[];
  trainingPlans: readonly TrainingPlan[];
  planCompletions: readonly PlanCompletion[];
}

export interface RosterWeekRow {
  athlete: Athlete;
  /** Null where nothing but rest is planned. */
  days: (ComplianceStatus | null)[];
}

/** How these days went for everybody who follows a plan today. */
export function rosterWeek(
  { athletes, trainingPlans, planCompletions }: Records,
  days: readonly string[],
  today: string,
): RosterWeekRow[] {
  const completionFor = (sessionId: string) =>
    rowsBy(planCompletions, 'planned_session_id', sessionId)[0];
  return athletes.flatMap((athlete) => {
    const plans = rowsBy(trainingPlans, 'athlete_id', athlete.id);
    if (athlete.is_guest || !selectActivePlan(plans, athlete.id, today)) return [];
    const statusOf = (day: string) =>
      getDayCompliance(
        selectPlannedSessionsForDate(plans, athlete.id, day),
        completionFor,
        day < today,
      );
    return { athlete, days: days.map(statusOf) };
  });
}
