import type { SyncedRecord } from '@/shared/records';

/** In the order in which they are offered. */
export const EVENT_TYPES = ['competition', 'training_camp', 'training', 'other'] as const;

export type EventType = (typeof EVENT_TYPES)[number];

export interface Event extends SyncedRecord {
  /** The owner; older events may lack it. */
  user_id?: string;
  name: string;
  location?: string | null;
  event_date: string;
  /** The last day, only when it is a later one. */
  end_date?: string | null;
  event_type: EventType;
  notes?: string | null;
  /** Another user's event, seen only because an athlete of ours takes part; never written. */
  is_derived?: boolean;
  derived_athlete_ids?: string[];
  /** Only on rows from the server: the user has lost access, and the event leaves the device. */
  share_revoked?: boolean;
  /** The server's; kept and sent back. */
  discipline?: unknown;
}
