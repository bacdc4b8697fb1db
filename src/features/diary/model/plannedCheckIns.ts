import {
  selectPlannedSessionsForDate,
  selectTodaysSessions,
} from '@/features/plans/model/activePlan';
import { isTrainedStatus, type PlanCompletion } from '@/features/plans/model/planCompletion';
import type { PlannedSession, TrainingPlan } from '@/features/plans/model/trainingPlan';
import { parseDate } from '@/shared/days';
import type { EntryType } from './diaryEntry';
import { DEFAULT_PLAN_CHECKIN, PLAN_CHECKIN_OPTIONS } from './planCheckInOptions';
import type { PlanCheckIn } from './wizardResult';

/** By planned session. */
export type PlanStatuses = {
  readonly [plannedSessionId: string]: PlanCheckIn['status'] | undefined;
};

interface Records {
  trainingPlans: readonly TrainingPlan[];
  /** There are tens of thousands of logs: nobody walks over all of them. */
  getCompletionForSession: (plannedSessionId: string) => PlanCompletion | null;
}

/** What was planned for the day and is not told of by an entry yet; skipped sessions may still be made up for. */
export function sessionsToCheckIn(records: Records, athleteId: string, day: string) {
  return selectPlannedSessionsForDate(records.trainingPlans, athleteId, day).filter((session) => {
    const completion = records.getCompletionForSession(session.id);
    return !(completion?.diary_entry_id && isTrainedStatus(completion.status));
  });
}

/** What is planned for the day and has no result at all yet, in the order of the plan. */
export function sessionsWithoutResult(records: Records, athleteId: string, day: string) {
  return selectTodaysSessions(records.trainingPlans, athleteId, parseDate(day)).filter(
    (session) => (records.getCompletionForSession(session.id)?.status ?? 'pending') === 'pending',
  );
}

/** How the sessions went as far as that is recorded. */
export function recordedStatuses(records: Records, sessions: readonly PlannedSession[]) {
  const statuses: Record<string, PlanCheckIn['status']> = {};
  for (const session of sessions) {
    const recorded = records.getCompletionForSession(session.id)?.status;
    const option = PLAN_CHECKIN_OPTIONS.find(({ status }) => status === recorded);
    if (option) statuses[session.id] = option.status;
  }
  return statuses;
}

/** What a planned session counts as without a word of the user; null where nothing may be taken for granted. */
export function presetCheckIn(type: EntryType): PlanCheckIn['status'] | null {
  return type === 'note' || type === 'rest_day' ? null : DEFAULT_PLAN_CHECKIN;
}

/** What is recorded with the entry. */
export function checkInsOf(
  sessions: readonly PlannedSession[],
  picked: PlanStatuses,
  recorded: PlanStatuses,
  preset: PlanCheckIn['status'] | null,
): PlanCheckIn[] {
  return sessions.flatMap(({ id }) => {
    const status = picked[id] ?? (preset && (recorded[id] ?? preset));
    return status ? [{ plannedSessionId: id, status }] : [];
  });
}
