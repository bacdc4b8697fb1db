import type { TrainingPlan } from './trainingPlan';

/** Moves a planned session to another day; the plan itself when the week or session is unknown. */
export function reschedulePlannedSession(
  plan: TrainingPlan,
  sessionId: string,
  weekNumber: number,
  dayOfWeek: number,
): TrainingPlan {
  const weeks = plan.weeks ?? [];
  const target = weeks.find((week) => week.week_number === weekNumber);
  const session = weeks
    .flatMap((week) => week.plannedSessions ?? [])
    .find((each) => each.id === sessionId);
  if (!target || !session) return plan;
  const moved = {
    ...session,
    training_week_id: target.id,
    day_of_week: dayOfWeek,
    is_dirty: true,
  };
  return {
    ...plan,
    is_dirty: true,
    weeks: weeks.map((week) => {
      const sessions = week.plannedSessions ?? [];
      const others = sessions.filter((each) => each.id !== sessionId);
      if (week === target) {
        return { ...week, is_dirty: true, plannedSessions: [...others, moved] };
      }
      return others.length === sessions.length ? week : { ...week, plannedSessions: others };
    }),
  };
}
