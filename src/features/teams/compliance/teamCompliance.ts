import { rowsBy } from '@/data/rows';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { sortedRoster } from '@/features/athletes/model/roster';
import { isArchivedAthlete } from '@/features/athletes/model/rosterOrder';
import type { AthleteAvailability } from '@/features/health/model/availability';
import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import {
  averageCompliance,
  complianceProblem,
  computePlanCompliance,
} from '@/features/plans/model/weekCompliance';
import type { ComplianceHeatmapRow } from '../reports/ComplianceHeatmap';

interface Records {
  athletes: readonly Athlete[];
  trainingPlans: readonly TrainingPlan[];
  planCompletions: readonly PlanCompletion[];
  athleteAvailabilities: readonly AthleteAvailability[];
}

interface TeamCompliance {
  /** Of everybody who follows a plan today, or had one on these days. */
  rows: ComplianceHeatmapRow[];
  /** Null while nothing was due from anybody. */
  average: number | null;
  attention: {
    athleteId: string;
    athleteName: string;
    problem: NonNullable<ReturnType<typeof complianceProblem>>;
    missedDays: number;
  }[];
}

/** How the squad kept to its plans on these days. */
export function teamCompliance(
  records: Records,
  days: readonly string[],
  today: string,
): TeamCompliance {
  const completionFor = (sessionId: string) =>
    rowsBy(records.planCompletions, 'planned_session_id', sessionId)[0];
  const weeks = sortedRoster(records.athletes).flatMap((athlete) => {
    const { id } = athlete;
    if (isArchivedAthlete(athlete) || athlete.is_withheld) return [];
    const plans = rowsBy(records.trainingPlans, 'athlete_id', id);
    const availabilities = rowsBy(records.athleteAvailabilities, 'athlete_id', id);
    const followed = { athleteId: id, plans, completionFor, availabilities };
    const week = computePlanCompliance(followed, days, today);
    return week ? { athleteId: id, athleteName: athleteName(athlete), ...week } : [];
  });
  return {
    rows: weeks.map(({ athleteId, athleteName, dailyStatus, percentage }) => ({
      athleteId,
      athleteName,
      dailyStatus,
      weeklyPercentage: percentage,
    })),
    average: averageCompliance(weeks),
    attention: weeks.flatMap((week) => {
      const problem = complianceProblem(week);
      const { athleteId, athleteName, missedDays } = week;
      return problem ? { athleteId, athleteName, missedDays, problem } : [];
    }),
  };
}
