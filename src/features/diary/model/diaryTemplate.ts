import type { ActivityType } from './diaryActivity';

/** What a day of a template can be. */
export const TEMPLATE_ENTRY_TYPES = [
  'training',
  'race',
  'rest_day',
  'pre_competition',
  'post_competition',
  'note',
] as const;

/** Characters, and calendar days. */
export const MAX_TEMPLATE_NAME = 100;
export const MAX_TEMPLATE_DESCRIPTION = 500;
export const MAX_TEMPLATE_DAYS = 31;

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
  entry_type: (typeof TEMPLATE_ENTRY_TYPES)[number];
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
