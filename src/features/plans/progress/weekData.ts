import { plannedSessionDate } from '@/shared/days';
import type { PlannedSession, TrainingWeek, WeekIntensity } from '../model/trainingPlan';
import type { DayStatus } from './dayStatus';

/** What a card of the timeline shows. */
export interface WeekData {
  weekNumber: number;
  focus: string | null;
  intensity?: WeekIntensity;
  /** From Monday on. */
  dayStatuses: DayStatus[];
}

/** In a plan that begins on a Wednesday, a week's Monday comes after its Sunday. */
export function convertToWeekData(
  { week_number, focus, intensity, plannedSessions = [] }: TrainingWeek,
  planStart: string,
  statusOf: (day: string, sessions: PlannedSession[]) => DayStatus,
): WeekData {
  return {
    weekNumber: week_number,
    focus: focus ?? null,
    intensity,
    dayStatuses: [1, 2, 3, 4, 5, 6, 7].map((dayOfWeek) =>
      statusOf(
        plannedSessionDate(planStart, week_number, dayOfWeek),
        plannedSessions.filter((session) => session.day_of_week === dayOfWeek),
      ),
    ),
  };
}
