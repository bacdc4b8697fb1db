import { toDateString } from '@/shared/days';
import { type CompletionLookup, daysWithPlan, restsSince } from './planProgress';
import { planSlotForDate } from './planSlot';
import type { PlannedSession, TrainingPlan, TrainingWeek } from './trainingPlan';

/** Of several active plans the one that runs, then the next to start, then the last to end. */
function urgency({ start_date, end_date }: TrainingPlan, day: string): number {
  if (!start_date) return 3;
  if (start_date > day) return 1;
  return end_date && end_date < day ? 2 : 0;
}

function comparePlans(a: TrainingPlan, b: TrainingPlan, day: string): number {
  const rank = urgency(a, day);
  const laterStart = (b.start_date ?? '').localeCompare(a.start_date ?? '');
  return (
    rank - urgency(b, day) ||
    (rank === 1 ? -laterStart : laterStart) ||
    (b.created_at ?? '').localeCompare(a.created_at ?? '') ||
    (b.updated_at ?? '').localeCompare(a.updated_at ?? '') ||
    a.id.localeCompare(b.id)
  );
}

export function selectActivePlan(
  plans: readonly TrainingPlan[],
  athleteId: string,
  date: string | Date = new Date(),
): TrainingPlan | null {
  const day = toDateString(date);
  const [plan] = plans
    .filter(
      (each) => each.athlete_id === athleteId && each.status === 'active' && !each.is_template,
    )
    .sort((a, b) => comparePlans(a, b, day));
  return plan ?? null;
}

/** Whether the athlete had it that day, and it ran. */
const holds = (plan: TrainingPlan, day: string) =>
  Boolean(plan.start_date) &&
  plan.start_date! <= day &&
  (!plan.end_date || day <= plan.end_date) &&
  daysWithPlan(plan)(day);

/**
 * The plan that a day counts by: neither a new one nor the end of one changes anything about the days before.
 * The day of the change has the new one until it is over, and then the one that something was logged for.
 */
export function selectPlanOfDay(
  plans: readonly TrainingPlan[],
  athleteId: string,
  day: string,
  today: string,
  completionFor: CompletionLookup,
): TrainingPlan | null {
  const active = selectActivePlan(plans, athleteId, day);
  const isHeld = active !== null && holds(active, day);
  if (isHeld && day >= today) return active;
  const isLogged = (plan: TrainingPlan) =>
    sessionsOn(plan, day).some(({ id }) => completionFor(id));
  // What was still to do when the plan ended is nobody's to miss.
  const ranUntilLater = (plan: TrainingPlan) => {
    const end = restsSince(plan);
    return end !== null && (day < end || (day === end && isLogged(plan)));
  };
  const former = plans
    .filter(
      (plan) =>
        plan.athlete_id === athleteId &&
        !plan.is_template &&
        holds(plan, day) &&
        ranUntilLater(plan),
    )
    .sort((a, b) => comparePlans(a, b, day));
  const present = active ? [active] : [];
  const candidates = isHeld ? [...present, ...former] : [...former, ...present];
  return candidates.find(isLogged) ?? candidates[0] ?? null;
}

/** In stored order. */
export function selectPlannedSessionsForDate(
  plans: readonly TrainingPlan[],
  athleteId: string,
  date: string | Date = new Date(),
): PlannedSession[] {
  const plan = selectActivePlan(plans, athleteId, date);
  return plan ? sessionsOn(plan, toDateString(date)) : [];
}

/** The plan's week that holds the day. */
export function weekOn({ start_date, weeks }: TrainingPlan, day: string): TrainingWeek | undefined {
  if (!start_date) return undefined;
  const { weekNumber } = planSlotForDate(start_date, day);
  return weeks?.find((week) => week.week_number === weekNumber);
}

/** Of one plan, in stored order. */
function sessionsOn(plan: TrainingPlan, day: string): PlannedSession[] {
  const sessions = weekOn(plan, day)?.plannedSessions ?? [];
  return sessions.filter(
    ({ day_of_week }) => day_of_week === planSlotForDate(plan.start_date!, day).dayOfWeek,
  );
}

const inOrder = (sessions: PlannedSession[]) =>
  sessions.sort((a, b) => (a.sort_order ?? 0) - (b.sort_order ?? 0));

/** Of one plan, in the order in which it shows them. */
export const plannedSessionsOn = (plan: TrainingPlan, day: string): PlannedSession[] =>
  inOrder(sessionsOn(plan, day));

/** In the order in which the plan shows them. */
export function selectTodaysSessions(
  plans: readonly TrainingPlan[],
  athleteId: string,
  now = new Date(),
): PlannedSession[] {
  return inOrder(selectPlannedSessionsForDate(plans, athleteId, now));
}
