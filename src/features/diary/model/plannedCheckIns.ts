import {
  plannedSessionsOn,
  selectPlanOfDay,
  selectTodaysSessions,
} from '@/features/plans/model/activePlan';
import { isTrainedStatus, type PlanCompletion } from '@/features/plans/model/planCompletion';
import { fitsSession } from '@/features/plans/model/plannedSport';
import type { PlannedSession, TrainingPlan } from '@/features/plans/model/trainingPlan';
import { parseDate } from '@/shared/days';
import type { ActivityType } from './diaryActivity';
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
  // As on the day itself: after a change the new plan is asked about, whatever was logged before.
  const plan = selectPlanOfDay(records.trainingPlans, athleteId, day, day, () => null);
  const sessions = plan ? plannedSessionsOn(plan, day) : [];
  return sessions.filter((session) => {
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

/** What counts as done without a word of the user: for each activity the first session that it can be. */
export function presetCheckIns(
  sessions: readonly PlannedSession[],
  types: readonly ActivityType[],
): PlanStatuses {
  const presets: Record<string, PlanCheckIn['status']> = {};
  for (const type of types) {
    const session = sessions.find((other) => !presets[other.id] && fitsSession(type, other));
    if (session) presets[session.id] = DEFAULT_PLAN_CHECKIN;
  }
  return presets;
}

/** What is recorded with the entry. */
export function checkInsOf(
  sessions: readonly PlannedSession[],
  picked: PlanStatuses,
  recorded: PlanStatuses,
  presets: PlanStatuses,
): PlanCheckIn[] {
  return sessions.flatMap(({ id }) => {
    const status = picked[id] ?? (presets[id] && (recorded[id] ?? presets[id]));
    return status ? [{ plannedSessionId: id, status }] : [];
  });
}
