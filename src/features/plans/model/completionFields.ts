import {
  LOGGED_STATUSES,
  type LoggedStatus,
  type PlanCompletion,
  type PlanCompletionInput,
} from './planCompletion';
import { plannedTargetCount } from './plannedTargetCount';
import type { PlannedSession } from './trainingPlan';

/** What the form for a session's log holds. */
export interface CompletionFields {
  status: LoggedStatus;
  minutes: number | null;
  /** Effort, 1..10. */
  rpe: number | null;
  hits: number | null;
  shots: number | null;
  penalties: number | null;
  notes: string;
  diaryEntryId: string | null;
}

/** A new log begins with what was planned, and with the entry that tells of it. */
export function completionFields(
  session: PlannedSession,
  completion: PlanCompletion | null,
  nearestEntryId: string | null,
): CompletionFields {
  return {
    status: LOGGED_STATUSES.find((status) => status === completion?.status) ?? 'completed',
    minutes: completion?.actual_duration_minutes ?? null,
    rpe: completion?.rpe ?? plannedEffort(session),
    hits: completion?.shots_hit ?? null,
    shots: completion?.shots_total ?? (plannedTargetCount(session) || null),
    penalties: completion?.penalties ?? null,
    notes: completion?.notes ?? '',
    diaryEntryId: completion ? (completion.diary_entry_id ?? null) : nearestEntryId,
  };
}

/** The plan editor takes any number. */
function plannedEffort({ intensity }: PlannedSession): number | null {
  return intensity ? Math.min(10, Math.max(1, Math.round(intensity))) : null;
}

/** Percent, whole; null as long as nobody can tell. */
export function hitRate({ hits, shots }: CompletionFields): number | null {
  return hits === null || !shots ? null : Math.round((hits * 100) / shots);
}

/** What is done was done as planned, unless its log or its diary entry says otherwise. No form asks for the kilometres. */
export function withPlannedAmount(
  input: PlanCompletionInput,
  { duration_minutes, distance_km }: PlannedSession,
): PlanCompletionInput {
  if (input.status !== 'completed' || input.diary_entry_id) return input;
  return {
    ...input,
    actual_duration_minutes: input.actual_duration_minutes ?? (duration_minutes || null),
    actual_distance_km: distance_km || null,
  };
}

export function completionInput(fields: CompletionFields): PlanCompletionInput {
  return {
    status: fields.status,
    actual_duration_minutes: fields.minutes,
    rpe: fields.rpe,
    shots_hit: fields.hits,
    shots_total: fields.shots,
    penalties: fields.penalties,
    notes: fields.notes.trim(),
    diary_entry_id: fields.diaryEntryId,
  };
}
