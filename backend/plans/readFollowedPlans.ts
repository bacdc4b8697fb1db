import { plannedSessionsOn, selectActivePlan, weekOn } from '@/features/plans/model/activePlan';
import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import type { PlanProgress } from '@/features/plans/model/planProgress';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import {
  computeDaysProgress,
  computePlanCompliance,
  type WeekCompliance,
} from '@/features/plans/model/weekCompliance';
import { planFromServer } from '@/server/sync/wireForms';
import { addDays, lastNDayKeys, parseDate } from '@/shared/days';
import type { Absences } from '../coach/readAbsences';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';

export interface FollowedPlan {
  /** Null without a plan today or on these days. */
  complianceOn: (days: readonly string[]) => WeekCompliance | null;
  /** Until yesterday, since what is planned for today may still be done; null for whoever follows no plan today. */
  complianceLately: () => WeekCompliance | null;
  /** Of the plan's week that holds today; null outside of the plan. */
  progressThisWeek: () => (PlanProgress & { weekNumber: number }) | null;
}

/** By athlete, of those who have had one lately. Nothing can be told of other days than these, and a week around today. */
export async function readFollowedPlans(
  sight: Sight,
  athleteIds: readonly string[],
  absences: Absences,
  today: string,
  otherDays: readonly string[] = [],
): Promise<ReadonlyMap<string, FollowedPlan>> {
  // The week before today, and the plan's week with today, wherever that begins.
  const days = [...lastNDayKeys(14, addDays(parseDate(today), 6)), ...otherDays];
  const rows = await readRecords<Record<string, unknown>>(sight, {
    type: 'training_plan',
    athleteIds,
    // The plans of past years are long, too.
    holding: '"status":"active"',
    // Those that gave way since then.
    orChangedFrom: [...days].sort()[0],
  });
  const plansOf = Map.groupBy(
    rows.map((row) => planFromServer(row) as unknown as TrainingPlan),
    ({ athlete_id }) => athlete_id,
  );
  const followed = athleteIds.flatMap((id) => {
    const plans = plansOf.get(id);
    return plans ? { id, plan: selectActivePlan(plans, id, today), plans } : [];
  });
  const completions = await readRecords<PlanCompletion>(sight, {
    type: 'plan_completion',
    parentIds: followed.flatMap(({ plans }) =>
      plans.flatMap((plan) =>
        days.flatMap((day) => plannedSessionsOn(plan, day).map(({ id }) => id)),
      ),
    ),
  });
  const bySession = new Map(completions.map((each) => [each.planned_session_id, each]));
  return new Map(
    followed.map(({ id, plan, plans }) => {
      const own = {
        athleteId: id,
        plans,
        completionFor: (sessionId: string) => bySession.get(sessionId),
        availabilities: absences.get(id),
      };
      const complianceOn = (wanted: readonly string[]) => computePlanCompliance(own, wanted, today);
      const complianceLately = () =>
        plan && complianceOn(lastNDayKeys(7, addDays(parseDate(today), -1)));
      const progressThisWeek = () => {
        const weekNumber = plan && weekOn(plan, today)?.week_number;
        if (!weekNumber) return null;
        const lastDay = addDays(parseDate(plan.start_date!), 7 * weekNumber - 1);
        return { ...computeDaysProgress(own, lastNDayKeys(7, lastDay), today), weekNumber };
      };
      return [id, { complianceOn, complianceLately, progressThisWeek }];
    }),
  );
}
