import type { SyncedRecord } from '@/shared/records';

/** What a user can say; the other statuses come from the server, and say nothing of how it went. */
export const LOGGED_STATUSES = ['completed', 'skipped', 'partial'] as const;

export type LoggedStatus = (typeof LOGGED_STATUSES)[number];
export type CompletionStatus = LoggedStatus | 'pending' | 'rescheduled';

/** How a planned session went; at most one for each session. */
export interface PlanCompletion extends SyncedRecord {
  planned_session_id: string;
  completed_date: string;
  status: CompletionStatus;
  actual_duration_minutes?: number | null;
  actual_distance_km?: number | null;
  /** Effort, 1..10. */
  rpe?: number | null;
  /** `athlete_notes` when it travels. */
  notes?: string | null;
  shots_hit?: number | null;
  shots_total?: number | null;
  penalties?: number | null;
  diary_entry_id?: string | null;
  shooting_session_id?: string | null;
}

/** What the user says about a planned session. The figures count only when the athlete trained. */
export interface PlanCompletionInput {
  status: LoggedStatus;
  actual_duration_minutes?: number | null;
  /** An earlier log keeps its distance unless one is given. */
  actual_distance_km?: number | null;
  rpe?: number | null;
  shots_hit?: number | null;
  shots_total?: number | null;
  penalties?: number | null;
  notes?: string | null;
  diary_entry_id?: string | null;
  /** The user writes an entry of their own right after this. */
  suppress_auto_entry?: boolean;
}

/** The athlete trained, at least in part. */
export function isTrainedStatus(status: CompletionStatus | null | undefined): boolean {
  return status === 'completed' || status === 'partial';
}

/** Somebody has said how the session went. */
export function isLogged(status: CompletionStatus | null | undefined): boolean {
  return LOGGED_STATUSES.some((each) => each === status);
}
