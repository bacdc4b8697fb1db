import { isSameFigure } from './diaryFigures';
import { plannedTargetCount } from './plannedTargetCount';
import type { PlannedSession } from './trainingPlan';

/** What the log of a session says as long as nobody types anything else. */
export const plannedFigures = (session: PlannedSession) => ({
  actual_duration_minutes: session.duration_minutes || null,
  actual_distance_km: session.distance_km || null,
  rpe: plannedEffort(session),
  shots_total: plannedTargetCount(session) || null,
});

/** The plan editor takes any number. */
function plannedEffort({ intensity }: PlannedSession): number | null {
  return intensity ? Math.min(10, Math.max(1, Math.round(intensity))) : null;
}

type Log = Record<string, unknown>;

/** The log without those figures that only repeat the plan, where another log of the session tells its own. */
export function withoutPlanned<Figures extends object>(
  log: Figures,
  other: object,
  session: PlannedSession | undefined,
): Figures {
  if (!session) return log;
  const planned: Log = plannedFigures(session);
  // Of how many shots the hits were is no repetition.
  if ((log as Log).shots_hit != null) planned.shots_total = null;
  const isTyped = ([figure, value]: [string, unknown]) =>
    !planned[figure] || !isSameFigure(value, planned[figure]) || (other as Log)[figure] == null;
  return Object.fromEntries(Object.entries(log).filter(isTyped)) as Figures;
}
