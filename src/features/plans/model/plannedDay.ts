import { plannedSessionDate, toDateString } from '@/shared/days';
import type { TrainingPlan } from './trainingPlan';

/** Null for a session of a plan without a start, and for one that the plan doesn't hold. */
export function plannedDay(plan: TrainingPlan, sessionId: string): string | null {
  if (!plan.start_date) return null;
  for (const { week_number, plannedSessions = [] } of plan.weeks ?? []) {
    const session = plannedSessions.find(({ id }) => id === sessionId);
    if (session) return plannedSessionDate(plan.start_date, week_number, session.day_of_week);
  }
  return null;
}

/** The day on which a session counts as done when it is logged now: its own, but none to come. */
export function logDay(
  plan: TrainingPlan,
  sessionId: string,
  today = toDateString(new Date()),
): string {
  const day = plannedDay(plan, sessionId);
  return day && day < today ? day : today;
}
