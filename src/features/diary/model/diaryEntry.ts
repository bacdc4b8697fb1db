import type { SyncedRecord } from '@/shared/records';
import type { ActivityType, DiaryActivity } from './diaryActivity';

export type EntryType =
  | 'training'
  | 'race'
  | 'rest_day'
  | 'pre_competition'
  | 'post_competition'
  | 'note'
  | 'daily_check_in';

export type DiaryVisibility = 'private' | 'coach' | 'team';

export type DiaryWeather = 'sunny' | 'partly_cloudy' | 'cloudy' | 'rain' | 'snow' | 'wind' | 'fog';

export type WindCondition = 'calm' | 'light' | 'moderate' | 'strong' | 'gusty';

/**
 * One entry of one athlete and day. A field that a writer left out reads as null, a list as empty.
 */
export interface DiaryEntry extends SyncedRecord {
  athlete_id: string;
  /** Who wrote it; empty when nobody was signed in. */
  user_id: string;
  entry_date: string;
  /** "HH:MM"; rows from the server may add seconds. */
  entry_time?: string | null;
  title?: string | null;
  content?: string | null;
  entry_type: EntryType;
  visibility: DiaryVisibility;

  /** The entry in one line; counts only when it has no activities. */
  activity_type?: ActivityType | null;
  distance_km?: number | null;
  duration_minutes?: number | null;
  heart_rate_avg?: number | null;
  heart_rate_max?: number | null;
  calories?: number | null;

  /** Ratings from 1 to 5; a high soreness or stress is bad, the others are good. */
  mood?: number | null;
  energy_level?: number | null;
  sleep_quality?: number | null;
  muscle_soreness?: number | null;
  stress_level?: number | null;
  sleep_hours?: number | null;

  /** Degrees Celsius, and percent. */
  temperature?: number | null;
  humidity?: number | null;
  weather?: DiaryWeather | null;
  wind_conditions?: WindCondition | null;

  goals?: string | null;
  went_well?: string | null;
  to_improve?: string | null;

  event_ids?: string[];
  /** The first of `event_ids`; older entries have only this one. */
  event_id?: string | null;
  shooting_session_ids?: string[];
  /** The day of a template that it was made from. */
  template_entry_id?: string | null;
  /** The deleted entry in whose place this one was made: it takes over the comments. */
  continues_id?: string | null;
  /** A planned session's log has made it, and nobody has written in it or answered it since. */
  is_made_by_log?: boolean | null;
  /** Copies in order; the activity records themselves are what lasts. */
  activities?: DiaryActivity[];
}
