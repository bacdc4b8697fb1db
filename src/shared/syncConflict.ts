/** The server did not take a change as it was sent. */
export interface SyncConflict {
  /** The kind of record; "training_week" and "planned_session" name a part of a plan. */
  type: string;
  /** The record's id; for cycle settings the athlete's. */
  id: string;
  reason: string;
  /** With the reason "consent_required". */
  consent_type?: 'health_data' | 'cycle_data';
  /**
   * The only fields that the user has to decide about: the server has taken the others. Without it the whole
   * record is in question.
   */
  fields?: string[];
  local?: Record<string, unknown>;
  server?: Record<string, unknown>;
}

/** Changes wait because the user has not consented to what they hold. */
export interface PendingConsentRequest {
  consentType: 'health_data' | 'cycle_data';
  blockedItemCount: number;
  blockedTypes: string[];
  /** Milliseconds since 1970. */
  timestamp: number;
}
