import { parseDate } from '@/shared/days';
import type { PlannedSession } from './trainingPlan';

/** The sessions of a week as they come: a plan may begin on a Sunday. A template's weeks begin on Monday. */
export function inOrderOfDays(
  sessions: readonly PlannedSession[],
  planStart: string | null,
): PlannedSession[] {
  const first = planStart ? parseDate(planStart).getDay() : 1;
  const place = ({ day_of_week }: PlannedSession) => (day_of_week - first + 7) % 7;
  return [...sessions].sort(
    (one, other) => place(one) - place(other) || (one.sort_order ?? 0) - (other.sort_order ?? 0),
  );
}
