import { rowsBy } from '@/data/rows';
import type { Athlete } from '@/features/athletes/model/athlete';
import { sortedRoster } from '@/features/athletes/model/roster';
import type { AthleteAvailability } from '@/features/health/model/availability';
import { plannedSessionsOn, selectActivePlan, selectPlanOfDay } from '../model/activePlan';
import { type ComplianceStatus, getDayCompliance, sessionDay } from '../model/compliance';
import type { PlanCompletion } from '../model/planCompletion';
import { excusedDays } from '../model/planProgress';
import type { TrainingPlan } from '../model/trainingPlan';

interface Records {
  athletes: readonly Athlete[];
  trainingPlans: readonly TrainingPlan[];
  planCompletions: readonly PlanCompletion[];
  athleteAvailabilities: readonly AthleteAvailability[];
}

export interface RosterWeekRow {
  athlete: Athlete;
  /** Null where nothing but rest is planned. */
  days: (ComplianceStatus | null)[];
}

/** Whether somebody follows a plan today whose logs the user may not see. */
export const hasWithheldPlans = (
  { athletes, trainingPlans }: Pick<Records, 'athletes' | 'trainingPlans'>,
  today: string,
): boolean =>
  sortedRoster(athletes).some(
    ({ id, is_withheld }) =>
      is_withheld && selectActivePlan(rowsBy(trainingPlans, 'athlete_id', id), id, today),
  );

/** How these days went for everybody who follows a plan today. */
export function rosterWeek(
  { athletes, trainingPlans, planCompletions, athleteAvailabilities }: Records,
  days: readonly string[],
  today: string,
): RosterWeekRow[] {
  const completionFor = (sessionId: string) =>
    rowsBy(planCompletions, 'planned_session_id', sessionId)[0];
  return sortedRoster(athletes).flatMap((athlete) => {
    const plans = rowsBy(trainingPlans, 'athlete_id', athlete.id);
    if (athlete.is_withheld) return [];
    if (!selectActivePlan(plans, athlete.id, today)) return [];
    const away = rowsBy(athleteAvailabilities, 'athlete_id', athlete.id);
    const statusOf = (day: string) => {
      // Another day may have another one.
      const plan = selectPlanOfDay(plans, athlete.id, day, today, completionFor);
      return (
        plan &&
        getDayCompliance(
          plannedSessionsOn(plan, day),
          completionFor,
          sessionDay(day, today, excusedDays(plan, away)),
        )
      );
    };
    return { athlete, days: days.map(statusOf) };
  });
}
