import {
  type CompletionLookup,
  type DayTest,
  isExcusedOn,
  isRestSession,
} from '../model/planProgress';
import type { PlannedSession } from '../model/trainingPlan';

/** In the order of the legend. */
export const PLAN_MARK_COLORS = {
  completed: '#4CAF50',
  partial: '#FFC107',
  missed: '#F44336',
  planned: '#9E9E9E',
};

export type PlanMark = keyof typeof PLAN_MARK_COLORS;

/** How a day of the plan went, as a month shows it; null where there is nothing to tell yet. */
export function planDayMark(
  sessions: readonly PlannedSession[],
  completionFor: CompletionLookup,
  { day, today, isExcusedDay }: { day: string; today: string; isExcusedDay: DayTest },
): PlanMark | null {
  const statuses = sessions
    .filter((session) => !isRestSession(session.session_type))
    .map((session) => completionFor(session.id)?.status ?? 'pending')
    .filter((status) => !isExcusedOn(day, status, isExcusedDay, today));
  if (statuses.length === 0) return null;
  if (statuses.every((status) => status === 'completed')) return 'completed';
  if (statuses.includes('partial')) return 'partial';
  if (day < today && statuses.includes('pending')) return 'missed';
  return day > today ? 'planned' : null;
}
