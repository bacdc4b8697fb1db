import type { TextKey } from '@/i18n/textKey';

/** What the device does with a change that the server has refused. */
export type Handling =
  /** Two versions: the user decides. */
  | 'ask'
  /** It goes out once the user has consented. */
  | 'awaitConsent'
  /** It goes out once a restriction of the user's own has ended. */
  | 'awaitRelease'
  /** The server stumbled over it, which may pass. */
  | 'retry'
  /** What it belongs to may still be on its way, from this device or another one. */
  | 'awaitParent'
  /** The server lacks a planned session: its plan goes out again, whole. */
  | 'awaitPlan'
  /** Nothing that the device sends later would change the answer. */
  | 'giveUp';

interface Reason {
  handling: Handling;
  /** Why the change was not taken, as the user reads it. */
  text: TextKey;
  /** The user may not write it. */
  isForbidden?: true;
  /** Nobody else will ever see such a new record: it goes from the device, too. */
  isTakenBack?: true;
  /** Where it comes to a question, the server's version stands without one. */
  settledAs?: 'unauthorized' | 'parent_deleted';
}

const forbidden = {
  handling: 'giveUp',
  text: 'sync.conflictReasons.unauthorized',
  isForbidden: true,
  isTakenBack: true,
} as const;
const missing = { text: 'records.reasons.noAccess' } as const;
const changed = { handling: 'ask', text: 'sync.conflictReasons.modified' } as const;
const unreadable = { text: 'records.reasons.invalid' } as const;
const waiting = { text: 'records.reasons.other' } as const;

/** All that a server answers, older ones too, and what follows from each. */
const reasons = {
  unauthorized: { ...forbidden, settledAs: 'unauthorized' },
  unauthorized_athlete: { ...forbidden, settledAs: 'unauthorized' },
  unauthorized_event: { ...forbidden, settledAs: 'unauthorized' },
  unauthorized_team: forbidden,
  unauthorized_equipment: forbidden,
  event_readonly: {
    ...forbidden,
    text: 'sync.conflictReasons.eventReadonly',
    settledAs: 'unauthorized',
  },
  guest_event_not_accessible: { handling: 'giveUp', text: 'sync.conflictReasons.unauthorized' },
  // Another device has changed the athlete whose cycle it is.
  invalid_gender: { handling: 'giveUp', text: 'records.reasons.notFemale', isTakenBack: true },
  // Set aside on the device, after the server had named its fields.
  invalid: { ...unreadable, handling: 'giveUp' },
  apply_failed: { ...unreadable, handling: 'retry' },

  consent_required: { ...waiting, handling: 'awaitConsent' },
  processing_restricted: { ...waiting, handling: 'awaitRelease' },

  modified_on_server: changed,
  modified: changed,
  deleted: { handling: 'ask', text: 'sync.conflictReasons.deleted' },

  athlete_not_found: { ...missing, handling: 'giveUp', settledAs: 'parent_deleted' },
  team_not_found: { ...missing, handling: 'giveUp' },
  event_not_found: { ...missing, handling: 'awaitParent', settledAs: 'parent_deleted' },
  equipment_not_found: { ...missing, handling: 'awaitParent' },
  diary_entry_not_found: { ...missing, handling: 'awaitParent' },
  shooting_session_not_found: { ...missing, handling: 'awaitParent' },
  planned_session_not_found: { ...missing, handling: 'awaitPlan' },
  cycle_not_found: { ...missing, handling: 'awaitParent' },
  zeroing_group_not_found: { ...missing, handling: 'ask', settledAs: 'parent_deleted' },
  not_found: { ...missing, handling: 'ask', settledAs: 'parent_deleted' },
} as const satisfies Record<string, Reason>;

export type SyncReason = keyof typeof reasons;

/** A newer server may know others: the user is told, and decides. */
const unknown: Reason = { handling: 'ask', text: 'records.reasons.other' };

/** What follows from a reason, also from one that was stored or sent by another version. */
export const meaningOf = (reason: string): Reason =>
  (reasons as Partial<Record<string, Reason>>)[reason] ?? unknown;

export const isForbidden = (reason: SyncReason): boolean => meaningOf(reason).isForbidden === true;

export const reasonsWith = (handling: Handling): ReadonlySet<string> =>
  new Set(Object.keys(reasons).filter((reason) => meaningOf(reason).handling === handling));

/** The server did not take a change as it was sent. */
export interface SyncConflict {
  /** The kind of record; "training_week" and "planned_session" name a part of a plan. */
  type: string;
  /** The record's id; for cycle settings the athlete's. */
  id: string;
  reason: SyncReason;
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
