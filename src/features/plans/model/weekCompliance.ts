import type { AthleteAvailability } from '@/features/health/model/availability';
import { mean } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import { plannedSessionsOn, selectActivePlan, selectPlanOfDay } from './activePlan';
import { isTrainedStatus } from './planCompletion';
import {
  type CompletionLookup,
  computeSessionsProgress,
  type Excuse,
  excusedDays,
  isDueOn,
  isExcusedOn,
  isRestSession,
  type PlanProgress,
} from './planProgress';
import type { PlannedSession, TrainingPlan } from './trainingPlan';

export type DayPlanStatus = 'none' | 'future' | 'excused' | 'completed' | 'partial' | 'missed';

export interface DayCompliance {
  date: string;
  status: DayPlanStatus;
  completedCount: number;
  /** Rest days and, once the day is over, excused sessions count nowhere. */
  totalCount: number;
}

export interface WeekCompliance {
  /** In the order of the given days. */
  dailyStatus: DayCompliance[];
  totalCount: number;
  /** A session that was partly done counts half. */
  credit: number;
  /** Whole, 0..100. */
  percentage: number;
  missedDays: number;
  excusedCount: number;
}

/** What became of the planned days. `sessionsForDate` gives null for a day outside the plan. */
export function computeWeekCompliance(
  days: readonly string[],
  sessionsForDate: (day: string) => readonly PlannedSession[] | null,
  completionFor: CompletionLookup,
  today: string,
  excuse: Excuse = [],
): WeekCompliance {
  const week = { totalCount: 0, credit: 0, missedDays: 0, excusedCount: 0 };
  const dailyStatus = days.map((date): DayCompliance => {
    const training = (sessionsForDate(date) ?? [])
      .filter((session) => !isRestSession(session.session_type))
      .map((session) => completionFor(session.id)?.status);
    const due = training.filter((status) => isDueOn(date, status, today));
    const counted = due.filter((status) => !isExcusedOn(date, status, excuse, today));
    const trained = counted.filter(isTrainedStatus);
    const completedCount = trained.filter((status) => status === 'completed').length;
    week.totalCount += counted.length;
    week.excusedCount += due.length - counted.length;
    week.credit += (trained.length + completedCount) / 2;

    const day = (status: DayPlanStatus, totalCount: number) => ({
      date,
      status,
      completedCount,
      totalCount,
    });
    if (training.length === 0) return day('none', 0);
    if (due.length === 0) return day('future', training.length);
    if (counted.length === 0) return day('excused', due.length);
    if (completedCount === counted.length) return day('completed', counted.length);
    if (trained.length > 0) return day('partial', counted.length);
    week.missedDays += 1;
    return day('missed', counted.length);
  });
  const percentage = week.totalCount === 0 ? 0 : Math.round((week.credit * 100) / week.totalCount);
  return { dailyStatus, ...week, percentage };
}

/** Of one athlete, as the availabilities; each day counts by the plan that held then. */
interface Followed {
  athleteId: string;
  plans: readonly TrainingPlan[];
  completionFor: CompletionLookup;
  availabilities?: readonly AthleteAvailability[];
}

function readDays(
  { athleteId, plans, completionFor, availabilities = [] }: Followed,
  days: readonly string[],
  today: string,
) {
  const planOf = new Map(
    days.map((day) => [day, selectPlanOfDay(plans, athleteId, day, today, completionFor)]),
  );
  return {
    sessionsOn: (day: string) => {
      const plan = planOf.get(day);
      return plan ? plannedSessionsOn(plan, day) : null;
    },
    isExcusedDay: (day: string) => excusedDays(planOf.get(day) ?? {}, availabilities)(day),
  };
}

/** Null for whoever follows no plan today and had nothing planned on these days. */
export function computePlanCompliance(
  followed: Followed,
  days: readonly string[],
  today: string,
): WeekCompliance | null {
  const { sessionsOn, isExcusedDay } = readDays(followed, days, today);
  const { completionFor, plans, athleteId } = followed;
  const week = computeWeekCompliance(days, sessionsOn, completionFor, today, isExcusedDay);
  const hadPlan = week.dailyStatus.some(({ status }) => status !== 'none');
  return hadPlan || selectActivePlan(plans, athleteId, today) ? week : null;
}

export function computeDaysProgress(
  followed: Followed,
  days: readonly string[],
  today: string,
): PlanProgress {
  const { completionFor } = followed;
  const { sessionsOn, isExcusedDay } = readDays(followed, days, today);
  const dayOf = new Map(
    days.flatMap((day) => (sessionsOn(day) ?? []).map((session) => [session, day] as const)),
  );
  return computeSessionsProgress([...dayOf.keys()], completionFor, (session) =>
    isExcusedOn(dayOf.get(session)!, completionFor(session.id)?.status, isExcusedDay, today),
  );
}

/** What a coach should ask an athlete about; null when the plan is kept well enough. */
export function complianceProblem({
  missedDays,
  totalCount,
  percentage,
}: Pick<WeekCompliance, 'missedDays' | 'totalCount' | 'percentage'>):
  | 'missed_days'
  | 'low_compliance'
  | null {
  if (missedDays >= 2) return 'missed_days';
  return totalCount > 0 && percentage < 50 ? 'low_compliance' : null;
}

/** Whole percent of a team's athletes; null while nothing was due from anybody. */
export function averageCompliance(
  weeks: readonly Pick<WeekCompliance, 'percentage' | 'totalCount'>[],
): number | null {
  const due = weeks.filter(({ totalCount }) => totalCount > 0);
  return due.length === 0 ? null : rounded(mean(due.map(({ percentage }) => percentage)));
}
