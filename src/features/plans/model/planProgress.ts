import {
  type AthleteAvailability,
  availabilityCoversDay,
} from '@/features/health/model/availability';
import { plannedSessionDate, toDateString } from '@/shared/days';
import { type CompletionStatus, isTrainedStatus, type PlanCompletion } from './planCompletion';
import type { PlannedSession, TrainingPlan } from './trainingPlan';

/** By the id of a planned session. */
export type CompletionLookup = (plannedSessionId: string) => PlanCompletion | null | undefined;

type MaybeStatus = CompletionStatus | null | undefined;

export interface PlanProgress {
  /** Neither rest days nor excused sessions count here. */
  total: number;
  completed: number;
  skipped: number;
  partial: number;
  excused: number;
  remaining: number;
  /** Whole, 0..100. */
  percentage: number;
}

export function isRestSession(sessionType: string): boolean {
  return sessionType === 'recovery_rest';
}

/** A session that is logged, or whose day is over. */
export function isDueOn(day: string | null, status: MaybeStatus, today: string): boolean {
  return isTrainedStatus(status) || status === 'skipped' || day === null || day < today;
}

export type DayTest = (day: string) => boolean;
/** What excuses days: absences of the plan's athlete, or more than them. */
export type Excuse = readonly AthleteAvailability[] | DayTest;

const coversDay = (excuse: Excuse, day: string) =>
  typeof excuse === 'function'
    ? excuse(day)
    : excuse.some((absence) => availabilityCoversDay(absence, day));

/** Whether the athlete had the plan by then, and it wasn't paused or put away. */
export function daysWithPlan({
  created_at,
  pauses,
}: Pick<TrainingPlan, 'created_at' | 'pauses'>): DayTest {
  const attachedOn = created_at ? toDateString(created_at) : '';
  const gaps = (pauses ?? []).map(({ from, until }) => [toDateString(from), toDateString(until)]);
  return (day) => attachedOn <= day && !gaps.some(([from, until]) => from! <= day && day < until!);
}

type Term = Partial<
  Pick<TrainingPlan, 'status' | 'created_at' | 'updated_at' | 'ended_at' | 'pauses'>
>;

/** The day since which a plan rests; null while it runs. */
export function restsSince({ status, created_at, updated_at, ended_at }: Term): string | null {
  if (!status || status === 'active') return null;
  const time = status === 'draft' ? created_at : (ended_at ?? updated_at);
  return time ? toDateString(time) : null;
}

/** Whether nothing could be missed: the athlete had no such plan, or was away, injured or ill. */
export function excusedDays(plan: Term, availabilities: readonly AthleteAvailability[]): DayTest {
  const hadPlan = daysWithPlan(plan);
  const end = restsSince(plan);
  return (day) => !hadPlan(day) || (end !== null && end <= day) || coversDay(availabilities, day);
}

/** A session that was due and missed on an excused day. */
export function isExcusedOn(
  day: string | null,
  status: MaybeStatus,
  excuse: Excuse,
  today: string,
): boolean {
  return (
    day !== null &&
    isDueOn(day, status, today) &&
    !isTrainedStatus(status) &&
    coversDay(excuse, day)
  );
}

export function computeSessionsProgress(
  sessions: readonly PlannedSession[],
  completionFor: CompletionLookup,
  isExcused: (session: PlannedSession) => boolean = () => false,
): PlanProgress {
  const training = sessions.filter((session) => !isRestSession(session.session_type));
  const counted = training.filter((session) => !isExcused(session));
  const statuses = counted.map((session) => completionFor(session.id)?.status);
  const count = (status: CompletionStatus) => statuses.filter((each) => each === status).length;

  const total = counted.length;
  const completed = count('completed');
  const skipped = count('skipped');
  const partial = count('partial');
  return {
    total,
    completed,
    skipped,
    partial,
    excused: training.length - total,
    remaining: total - completed - skipped - partial,
    percentage: total === 0 ? 0 : Math.round(((completed + partial / 2) * 100) / total),
  };
}

/** The availabilities are those of the plan's athlete. */
export function computePlanProgress(
  plan: TrainingPlan,
  completionFor: CompletionLookup,
  availabilities: readonly AthleteAvailability[] = [],
  today = toDateString(new Date()),
): PlanProgress {
  const { start_date, weeks = [] } = plan;
  if (!start_date) {
    const sessions = weeks.flatMap((week) => week.plannedSessions ?? []);
    return computeSessionsProgress(sessions, completionFor);
  }
  const days = new Map(
    weeks.flatMap(({ week_number, plannedSessions = [] }) =>
      plannedSessions.map((session) => [
        session,
        plannedSessionDate(start_date, week_number, session.day_of_week),
      ]),
    ),
  );
  const isExcusedDay = excusedDays(plan, availabilities);
  return computeSessionsProgress([...days.keys()], completionFor, (session) =>
    isExcusedOn(days.get(session) ?? null, completionFor(session.id)?.status, isExcusedDay, today),
  );
}
