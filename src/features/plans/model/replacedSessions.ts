import type { PlannedSession, TrainingPlan } from './trainingPlan';

/**
 * The ids of those in the athlete's earlier plans that the session stands for now: whoever gets a changed plan on the
 * evening of a training finds that one open again.
 */
export const replacedSessions = (
  plans: readonly TrainingPlan[],
  { session_type }: PlannedSession,
): ReadonlySet<string> =>
  new Set(
    plans
      .filter(({ status }) => status !== 'active')
      .flatMap(({ weeks = [] }) => weeks.flatMap(({ plannedSessions = [] }) => plannedSessions))
      .filter((planned) => planned.session_type === session_type)
      .map(({ id }) => id),
  );
