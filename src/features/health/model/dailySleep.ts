import type { SyncedRecord } from '@/shared/records';

/** Where a value came from. */
export type HealthSource = 'manual' | 'health_connect';

/** One night of one athlete; at most one for each day. */
export interface DailySleep extends SyncedRecord {
  athlete_id: string;
  user_id: string;
  /** The day on which the night ends. */
  date: string;
  sleep_hours: number;
  /** 1..5. */
  sleep_quality?: number | null;
  /** "HH:MM". */
  bedtime?: string | null;
  wake_time?: string | null;
  deep_sleep_minutes?: number | null;
  rem_sleep_minutes?: number | null;
  light_sleep_minutes?: number | null;
  awake_minutes?: number | null;
  source: HealthSource;
  health_source_id?: string | null;
  /** Of the device that imported the night; minutes count east of UTC. */
  timezone?: string | null;
  timezone_offset_minutes?: number | null;
  notes?: string | null;
}
