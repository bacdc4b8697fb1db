import type { CompletionLookup } from '../model/planProgress';
import type { PlannedSession } from '../model/trainingPlan';

/** The first three sum up a day's logs, the others say when it is. */
export type DayStatus =
  'completed' | 'skipped' | 'partial' | 'today' | 'upcoming' | 'past' | 'withheld';

export function dayStatus(
  day: string,
  sessions: readonly PlannedSession[],
  completionFor: CompletionLookup,
  today: string,
): DayStatus {
  const statuses = sessions.map(({ id }) => completionFor(id)?.status);
  if (statuses.length > 0) {
    if (statuses.every((status) => status === 'skipped')) return 'skipped';
    if (statuses.every((status) => status === 'completed' || status === 'skipped')) {
      return 'completed';
    }
    if (statuses.some((status) => status === 'completed' || status === 'partial')) return 'partial';
  }
  if (day === today) return 'today';
  return day < today ? 'past' : 'upcoming';
}
