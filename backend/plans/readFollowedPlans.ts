import type { AthleteAvailability } from '@/features/health/model/availability';
import { plannedSessionsOn, selectActivePlan } from '@/features/plans/model/activePlan';
import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import { computePlanProgress, type PlanProgress } from '@/features/plans/model/planProgress';
import { planSlotForDate } from '@/features/plans/model/planSlot';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import { computePlanCompliance, type WeekCompliance } from '@/features/plans/model/weekCompliance';
import { planFromServer } from '@/server/sync/wireForms';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';

/** The plan that an athlete follows today. */
export interface FollowedPlan {
  plan: TrainingPlan;
  complianceOn: (days: readonly string[]) => WeekCompliance;
  /** Of the plan's week that holds the day; null outside of the plan. */
  progressInWeekOf: (day: string) => (PlanProgress & { weekNumber: number }) | null;
}

/** By athlete, of those who follow one. Nothing can be told of other days than these. */
export async function readFollowedPlans(
  sight: Sight,
  athleteIds: readonly string[],
  days: readonly string[],
  today: string,
): Promise<ReadonlyMap<string, FollowedPlan>> {
  const rows = await readRecords<Record<string, unknown>>(sight, {
    type: 'training_plan',
    athleteIds,
    // The plans of past years are long, too.
    holding: '"status":"active"',
  });
  const plans = rows.map((row) => planFromServer(row) as unknown as TrainingPlan);
  const followed = athleteIds.flatMap((id) => selectActivePlan(plans, id, today) ?? []);
  const completions = await readRecords<PlanCompletion>(sight, {
    type: 'plan_completion',
    parentIds: followed.flatMap((plan) =>
      days.flatMap((day) => plannedSessionsOn(plan, day).map(({ id }) => id)),
    ),
  });
  const absences = await readRecords<AthleteAvailability>(sight, {
    type: 'athlete_availability',
    athleteIds: followed.map(({ athlete_id }) => athlete_id!),
  });
  const bySession = new Map(completions.map((each) => [each.planned_session_id, each]));
  const byAthlete = Map.groupBy(absences, ({ athlete_id }) => athlete_id);
  return new Map(
    followed.map((plan) => {
      const own = byAthlete.get(plan.athlete_id!);
      const completionFor = (id: string) => bySession.get(id);
      const complianceOn = (wanted: readonly string[]) =>
        computePlanCompliance(plan, wanted, completionFor, today, own);
      const progressInWeekOf = (day: string) => {
        const weekNumber = plan.start_date && planSlotForDate(plan.start_date, day).weekNumber;
        const week = plan.weeks?.find((each) => each.week_number === weekNumber);
        if (!week) return null;
        const ofWeek = { ...plan, weeks: [week] };
        const progress = computePlanProgress(ofWeek, completionFor, own, today);
        return { ...progress, weekNumber: week.week_number };
      };
      return [plan.athlete_id!, { plan, complianceOn, progressInWeekOf }];
    }),
  );
}
