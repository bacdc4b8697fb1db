import type { Generated } from 'kysely';

/**
 * The tables as both engines hold them. Instants are texts as `toISOString()` writes them, flags are
 * 0 or 1, and nested values are JSON texts.
 */
export interface Tables {
  migrations: { name: string; applied_at: string };
  error_reports: {
    id: string;
    created_at: string;
    error_type: string;
    message: string;
    stack_trace: string | null;
    context: string | null;
    device_info: string | null;
    severity: string;
    /** When the device says it happened. */
    reported_at: string;
  };
  outbox_mails: {
    id: string;
    created_at: string;
    recipient: string;
    subject: string;
    text: string;
  };
  request_limits: { name: string; count: number; ends_at: string };
  /** See `hashRequest`. */
  answered_requests: { hash: string; answered_at: string };

  users: {
    id: string;
    created_at: string;
    /** In small letters. */
    email: string;
    password_hash: string;
    name: string;
    my_athlete_id: string | null;
    /** What no query asks for: `Preferences`. */
    preferences: string;
  };
  sessions: {
    token_hash: string;
    user_id: string;
    device_id: string;
    device_name: string | null;
    platform: string | null;
    created_at: string;
    last_used_at: string;
    revoked_at: string | null;
  };
  /** Devices that have signed in, also those that have signed out since. */
  known_devices: { user_id: string; device_id: string; signed_in_at: string };
  /** Their devices have to forget what they keep; `error_code` tells them why. */
  deleted_sessions: { token_hash: string; deleted_at: string; error_code: string };
  /** Those of mailed links, and of sign-ins that lack the second factor. */
  account_tokens: { token_hash: string; user_id: string; purpose: string; expires_at: string };
  /** Accounts of minors: held until `approved_at`, and again after `withdrawn_at`. */
  parental_consents: {
    user_id: string;
    parent_email: string;
    requested_at: string;
    approved_at: string | null;
    withdrawn_at: string | null;
  };
  two_factor: {
    user_id: string;
    /** Encrypted. */
    secret: string;
    started_at: string;
    /** Sign-ins ask for a code from then on. */
    confirmed_at: string | null;
    /** The 30 seconds of the last code that was taken: none counts twice. */
    last_step: number;
  };
  recovery_codes: { code_hash: string; user_id: string };
  consents: {
    user_id: string;
    type: string;
    is_granted: number;
    policy_version: string;
    consented_at: string;
  };
  /** The history of the consents, for those who gave them. */
  consent_changes: {
    id: string;
    user_id: string;
    consent_type: string;
    /** "granted", "updated" or "withdrawn". */
    action: string;
    policy_version: string;
    source: string | null;
    app_version: string | null;
    created_at: string;
  };
  /** What may not be done with a user's data, though the data stay. */
  processing_limits: {
    user_id: string;
    /** "restriction" or "objection": both know purposes of the same names. */
    kind: string;
    purpose: string;
    reason: string | null;
    since: string;
  };

  /** One row; see `raiseClock`. */
  /** Behind a clock that was set back, `time` goes on by itself; `machine_time` is what that clock said. */
  clock: { revision: number; time: string; machine_time: string | null };
  /** What `clock` skipped at each start, between the last change and the first one after; see `noteStart`. */
  restarts: { last_time: string; last_revision: number; time: string; revision: number };
  /** All that devices synchronise. */
  records: {
    id: string;
    type: string;
    /** Whoever may see this scope may see the record. */
    scope: string;
    /** Who made it; for athletes, events, equipment and teams the owner. */
    owner_id: string;
    /** The athlete it tells of. */
    athlete_id: string | null;
    parent_id: string | null;
    second_parent_id: string | null;
    /** By what it is looked for: the day of a night or of a measured value, an athlete's e-mail address. */
    lookup: string | null;
    /** The calendar day it tells of; records about several days have none. */
    day: string | null;
    revision: number;
    /** Unknown of the oldest. */
    added_at: string | null;
    changed_at: string;
    /** The device that changed it last, and the latest change by any other one. */
    device_id: string;
    others_revision: number;
    deleted_at: string | null;
    /** Who recorded it of themselves; of an athlete, whose weight it holds. It goes with their consent. */
    person_id: string | null;
    data: string;
  };
  /** Records that went from one scope to another, by the one they left. */
  record_moves: { id: string; type: string; scope: string; moved_at: string };
  /** The latest request of a device that touched a record. */
  sync_touches: {
    device_id: string;
    id: string;
    type: string;
    request_id: string;
    /** When the change was refused: the state of the record that the device was shown, or 0. */
    refused_at: number | null;
  };
  /** What a device wanted to delete and could not; see `KeptRecords`. */
  kept_records: { device_id: string; type: string; id: string; kept_at: string };
  /** Which scopes a user sees; see `changedViews`. */
  views: {
    user_id: string;
    scope: string;
    level: string;
    since: string;
    gone_at: string | null;
  };
  shares: {
    id: string;
    item_type: string;
    item_id: string;
    user_id: string;
    permission: string;
  };
  /** Shares with addresses that no account has confirmed yet. */
  pending_shares: {
    id: string;
    item_type: string;
    item_id: string;
    /** In lower case. */
    email: string;
    permission: string;
    /** Who has invited. */
    user_id: string;
    expires_at: string;
  };
  /** Each gives one account access to an item. */
  share_codes: {
    code_hash: string;
    item_type: string;
    item_id: string;
    permission: string;
    /** Who has made it. */
    user_id: string;
    expires_at: string;
    redeemed_by: string | null;
  };
  /** Athletes with accounts of their own, whose records a coach keeps. */
  connections: {
    id: string;
    athlete_id: string;
    /** Missing while an invitation is open. */
    user_id: string | null;
    /** "ended" and "withheld" give no access, but go on withholding what the person withheld. */
    status: string;
    initiated_by: string;
    /** Of an invitation: where it went, and its link, encrypted and hashed. */
    email: Generated<string | null>;
    token: Generated<string | null>;
    token_hash: Generated<string | null>;
    expires_at: Generated<string | null>;
  };

  /** Of diary entries; they stay when the author's account is deleted. */
  diary_comments: {
    id: string;
    entry_id: string;
    author_id: string;
    created_at: string;
    body: string;
  };
  /** Who was mailed that an entry has comments, and has not read them since. */
  diary_comment_notices: { user_id: string; entry_id: string };
  diary_templates: {
    id: string;
    user_id: string;
    created_at: string;
    data: string;
  };
  /** Athletes who follow a template; the user is its owner. */
  diary_template_assignments: {
    id: string;
    template_id: string;
    user_id: string;
    athlete_id: string;
    start_date: string;
  };

  library_sessions: {
    id: string;
    user_id: string;
    /** Of two items with one of these the user keeps one. */
    title_key: string;
    data: string;
  };
  photos: {
    /** The last part of its address, which nobody can guess. */
    name: string;
    /** The whole of it, as records name it; older photos lack it. */
    address: Generated<string | null>;
    created_at: string;
    record_id: string;
    media_type: string;
    /** Base64. */
    contents: string;
  };
  /** One for each user at most: where the riders of an event are. Deleted, with all that hangs on it, when it ends. */
  live_maps: {
    id: string;
    /** The owner of the event, who alone sees it. */
    user_id: string;
    event_id: string;
    /** What riders join with, encrypted and hashed. */
    code: string;
    code_hash: string;
    started_at: string;
    ends_at: string;
  };
  live_map_riders: {
    id: string;
    live_map_id: string;
    user_id: string;
    /** In the order in which they came. */
    number: number;
    /** The last time. */
    joined_at: string;
    left_at: string | null;
    /** When places arrived last: phones' own clocks differ. */
    placed_at: string | null;
  };
  live_map_points: {
    rider_id: string;
    /** By the phone's clock. */
    captured_at: string;
    lat: number;
    lng: number;
    accuracy_m: number | null;
    distance_m: number | null;
    elapsed_seconds: number | null;
  };
  /** Files that wait to be fetched, for some minutes. */
  exported_documents: {
    /** The last part of its address, which nobody can guess. */
    name: string;
    user_id: string;
    expires_at: string;
    /** Base64. */
    contents: string;
  };
}
