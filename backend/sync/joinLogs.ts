import { type CompletionStatus, isTrainedStatus } from '@/features/plans/model/planCompletion';
import { withoutPlanned } from '@/features/plans/model/plannedFigures';
import type { PlannedSession } from '@/features/plans/model/trainingPlan';
import { fillEmptyFields } from './joinFields';

type Log = Record<string, unknown>;

const figures = [
  'actual_duration_minutes',
  'actual_distance_km',
  'rpe',
  'shots_hit',
  'shots_total',
  'penalties',
];

export const isTrained = ({ status }: Log) => isTrainedStatus(status as CompletionStatus);

/**
 * Two devices have logged one planned session: the kept log learns what only the other one says, or what it says
 * otherwise than the plan.
 */
export function joinLogs(kept: Log, other: Log, session: PlannedSession | undefined): Log {
  // A session that was skipped has no minutes.
  const areBothTrained = isTrained(kept) && isTrained(other);
  const known = Object.fromEntries(
    Object.entries(other).filter(([field]) => areBothTrained || !figures.includes(field)),
  );
  return fillEmptyFields(withoutPlanned(kept, known, session), known);
}
