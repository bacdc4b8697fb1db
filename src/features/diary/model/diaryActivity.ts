import { logger } from '@/shared/logger';
import type { SyncedRecord } from '@/shared/records';
import type { DiaryLap } from './diaryLap';

/** In the order in which they are offered. */
export const ALL_ACTIVITY_TYPES = [
  'running',
  'skiing',
  'cycling',
  'shooting',
  'strength',
  'swimming',
  'walking',
  'scooter',
  'roller_skiing',
  'rest',
  'other',
] as const;

export type ActivityType = (typeof ALL_ACTIVITY_TYPES)[number];

/** The amount that counts in the zone splits. */
export type ZoneSplitMode = 'duration' | 'distance';

export interface ZoneSplit {
  /** 1..5. */
  zone: number;
  duration_minutes?: number | null;
  distance_km?: number | null;
  sort_order?: number;
}

export interface KmSegment {
  segment_number: number;
  /** 1, but for the rest in the last segment. */
  distance_km: number;
  duration_seconds: number | null;
  heart_rate_avg: number | null;
  elevation_gain_m: number | null;
}

/** One activity of a diary entry. A field that a writer left out reads as null. */
export interface DiaryActivity extends SyncedRecord {
  /** Empty while the entry is not saved yet. */
  diary_entry_id: string;
  activity_type: ActivityType;
  custom_activity_name?: string | null;
  /** Effort, 1..10. */
  intensity?: number | null;
  distance_km?: number | null;
  /** With fractions: 1.5 is a minute and a half. */
  duration_minutes?: number | null;
  elevation_gain_m?: number | null;
  heart_rate_avg?: number | null;
  heart_rate_max?: number | null;
  calories?: number | null;
  is_dry_firing?: boolean | null;
  shots_count?: number | null;
  shooting_session_ids?: string[] | null;
  zone_splits?: ZoneSplit[] | null;
  zone_split_mode?: ZoneSplitMode | null;
  km_segments?: KmSegment[] | null;
  laps?: DiaryLap[] | null;
  /** The workout of the health store that the activity was made from. */
  health_source_id?: string | null;
  notes?: string | null;
  sort_order?: number;
}

/** For rows from elsewhere: a newer app may know types that this one does not. */
export function sanitizeActivityType(value: unknown): ActivityType | null {
  if (value == null) return null;
  const type = ALL_ACTIVITY_TYPES.find((known) => known === value);
  if (!type) logger.warn('[diaryUtils] Unknown activity type coerced to other:', value);
  return type ?? 'other';
}
