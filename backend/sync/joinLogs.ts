import { type CompletionStatus, isTrainedStatus } from '@/features/plans/model/planCompletion';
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

const isTrained = ({ status }: Log) => isTrainedStatus(status as CompletionStatus);

/** Two devices have logged one planned session: the kept log learns what only the other one says. */
export function joinLogs(kept: Log, other: Log): Log {
  // A session that was skipped has no minutes.
  const areBothTrained = isTrained(kept) && isTrained(other);
  const known = Object.entries(other).filter(
    ([field]) => areBothTrained || !figures.includes(field),
  );
  return fillEmptyFields(kept, Object.fromEntries(known));
}
