import type { ActivityType } from './diaryActivity';
import type { EntryType } from './diaryEntry';

export interface DiaryTemplateActivity {
  id: string;
  activity_type: ActivityType;
  /** Planned effort, 1..10. */
  intensity: number | null;
  duration_minutes: number | null;
  distance_km: number | null;
  notes: string | null;
}

/** One day of a template. */
export interface DiaryTemplateEntry {
  id: string;
  /** 0 is the first day. */
  day_offset: number;
  entry_type: Exclude<EntryType, 'daily_check_in'>;
  notes: string | null;
  goals: string | null;
  activities: DiaryTemplateActivity[];
}

/** A pattern of diary days. The server owns it; the device keeps a copy for reading offline. */
export interface DiaryTemplate {
  id: string;
  user_id: string;
  name: string;
  description: string | null;
  duration_days: number;
  is_shared?: boolean;
  owner_name?: string | null;
  entries: DiaryTemplateEntry[];
}

export interface DiaryTemplateAssignment {
  id: string;
  athlete_id: string;
  athlete_name?: string | null;
  start_date: string;
  end_date?: string | null;
  /** As the server computes it. */
  progress?: {
    percentage: number;
    completed_days: number;
    total_days: number;
    is_on_track: boolean;
    days_remaining: number;
  } | null;
}
