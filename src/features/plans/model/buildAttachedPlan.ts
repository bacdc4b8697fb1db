import { addDays, parseDate, toDateString } from '@/shared/days';
import { generateId } from '@/shared/ids';
import { snapToWeekStart } from '@/shared/weeks';
import type { PlannedSession, TrainingPlan, TrainingWeek } from './trainingPlan';

const unsent = { synced_at: null, is_dirty: true };

/** A plan of the athlete's own, made from a template: it runs from the week that holds the day. */
export function buildAttachedPlan(
  template: TrainingPlan,
  athleteId: string,
  startDate: string | Date,
  weekStartDay: string | null = 'monday',
): TrainingPlan {
  // The server's count of the template's changes says nothing about the copy.
  const { revision: _, ...content } = template;
  const id = generateId();
  const start_date = snapToWeekStart(startDate, weekStartDay);
  const weeks = copyWeeks(template.weeks ?? [], id);
  const created_at = new Date().toISOString();
  return {
    ...content,
    id,
    athlete_id: athleteId,
    source_template_id: template.id,
    status: 'active',
    ended_at: null,
    pauses: null,
    start_date,
    end_date: weeks.length > 0 ? planEnd(start_date, weeks.length) : null,
    is_template: false,
    is_public: false,
    weeks,
    ...unsent,
    created_at,
    updated_at: created_at,
  };
}

export function planEnd(start: string, weekCount: number): string {
  return toDateString(addDays(parseDate(start), 7 * weekCount - 1));
}

/** As the server sends it. */
type SentWeek = TrainingWeek & { planned_sessions?: PlannedSession[] };

/** New weeks and sessions for another plan; nothing is logged for them yet. */
export function copyWeeks(weeks: readonly SentWeek[], planId: string): TrainingWeek[] {
  return weeks.map(({ planned_sessions = [], ...week }) => {
    const id = generateId();
    return {
      ...week,
      id,
      training_plan_id: planId,
      targets: week.targets ? { ...week.targets } : null,
      plannedSessions: (week.plannedSessions ?? planned_sessions).map((session) =>
        copySession(session, id),
      ),
      ...unsent,
    };
  });
}

function copySession(session: PlannedSession, weekId: string): PlannedSession {
  const { zones, shooting_targets } = session;
  return {
    ...session,
    id: generateId(),
    training_week_id: weekId,
    zones: zones ? zones.map((zone) => ({ ...zone })) : null,
    shooting_targets: shooting_targets ? { ...shooting_targets } : null,
    completions: [],
    latestCompletion: null,
    ...unsent,
  };
}
