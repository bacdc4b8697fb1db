import type { SyncedRecord } from '@/shared/records';
import type { PlannedSessionType } from './plannedSessionType';

/** In the order in which they are offered. */
export const PLAN_TYPES = [
  'preparation',
  'build',
  'competition',
  'taper',
  'transition',
  'custom',
] as const;

export type PlanType = (typeof PLAN_TYPES)[number];
export type PlanStatus = 'draft' | 'active' | 'paused' | 'completed' | 'archived';
export type WeekIntensity = 'very_low' | 'low' | 'medium' | 'high' | 'very_high';

/** A target that is not set is missing. */
export interface WeekTargets {
  total_duration_minutes?: number;
  total_distance_km?: number;
  shooting_sessions?: number;
  strength_sessions?: number;
}

export interface PlannedSession extends SyncedRecord {
  training_week_id: string;
  session_type: PlannedSessionType;
  /** 1 is Monday, 7 is Sunday, whatever day the user's week starts with. */
  day_of_week: number;
  planned_time?: string | null;
  duration_minutes?: number | null;
  distance_km?: number | null;
  /** Planned effort, 1..10. */
  intensity?: number | null;
  title?: string | null;
  description?: string | null;
  /** From here to `shooting_targets` the server's; the app shows them and keeps them. */
  coach_notes?: string | null;
  zones?: { zone: number; duration_minutes: number }[] | null;
  shooting_targets?: {
    prone_count?: number | null;
    standing_count?: number | null;
    targets_count?: number | null;
    /** Percent. */
    accuracy_goal?: number | null;
  } | null;
  /** The place in the week's list, not in the day. */
  sort_order?: number;
  /** Sent back as they came, read nowhere. */
  completions?: unknown[];
  latestCompletion?: unknown;
}

export interface TrainingWeek extends SyncedRecord {
  training_plan_id: string;
  /** From 1, without gaps. */
  week_number: number;
  name?: string | null;
  focus?: string | null;
  intensity?: WeekIntensity;
  volume?: string;
  targets?: WeekTargets | null;
  notes?: string | null;
  /** `planned_sessions` when it travels. */
  plannedSessions?: PlannedSession[];
}

/** Two instants. */
export interface PlanPause {
  from: string;
  until: string;
}

/** A template without athlete and dates, or the dated plan of one athlete. */
export interface TrainingPlan extends SyncedRecord {
  user_id: string;
  athlete_id: string | null;
  name: string;
  description?: string | null;
  type: PlanType;
  status: PlanStatus;
  /** When it was last active; null while it is. See `withStatus`. */
  ended_at?: string | null;
  /** The times before in which the athlete had it, but not as the active one. */
  pauses?: PlanPause[] | null;
  /** The first day of a week. Both days are null for a template. */
  start_date: string | null;
  end_date: string | null;
  goals?: string[] | null;
  /** The server's; sent back as they came. */
  settings?: Record<string, unknown> | null;
  is_template: boolean;
  is_public?: boolean;
  source_template_id?: string | null;
  weeks?: TrainingWeek[];
}
