import { daysBetween, parseDate } from '@/shared/days';
import type { PlannedSession, TrainingPlan } from './trainingPlan';

export interface PlannedToday {
  plan: TrainingPlan;
  session: PlannedSession;
}

/**
 * What all of these active plans have for the day, in their order; null when none of them has a week
 * then, so that nobody reads of a day of rest.
 */
export function todaysSessions(
  plans: readonly TrainingPlan[],
  today: string,
): PlannedToday[] | null {
  const weekday = parseDate(today).getDay() || 7;
  const running = plans.flatMap((plan) => {
    if (plan.status !== 'active' || !plan.start_date) return [];
    const number = Math.floor(daysBetween(plan.start_date, today) / 7) + 1;
    const week = plan.weeks?.find(({ week_number }) => week_number === number);
    return week ? [{ plan, sessions: week.plannedSessions ?? [] }] : [];
  });
  if (running.length === 0) return null;
  return running
    .flatMap(({ plan, sessions }) => sessions.map((session) => ({ plan, session })))
    .filter(({ session }) => session.day_of_week === weekday)
    .sort((a, b) => (a.session.sort_order ?? 0) - (b.session.sort_order ?? 0));
}
