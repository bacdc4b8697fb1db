import type { AvailabilityState } from '@/features/health/model/availability';
import type { ReadinessHeatmap } from './readinessHeatmap';

/** Another code is one that this version doesn't know yet, and is left out. */
type SignalTone = 'pos' | 'warn' | 'crit' | 'muted';
export type SignalShape = 'circle' | 'tri' | 'square' | 'diamond';
export type SignalCode =
  | 'rest'
  | 'caution'
  | 'ready'
  | 'fatigued'
  | 'fresh'
  | 'neutral'
  | 'inactive'
  | 'quiet'
  | 'active'
  | 'no_data'
  | AvailabilityState;
export type ReasonCode =
  | 'overtraining'
  | 'soreness_streak'
  | 'low_recovery'
  | 'fatigued'
  | 'behind_on_plan'
  | 'no_diary_7d'
  | 'no_check_in_3d';

/** How an athlete is today, in one word. */
export interface Signal {
  tone: SignalTone;
  shape: SignalShape;
  label_code: SignalCode;
}

/** Whoever is away or injured is ready for nothing, however rested. */
export const signalOfAbsence = (state: AvailabilityState): Signal => ({
  tone: 'muted',
  shape: 'square',
  label_code: state,
});

export interface CoachBoardAttention extends Signal {
  athlete_id: string;
  name: string;
  /** 0 is critical, anything else a warning. */
  severity: number;
  reason_codes: ReasonCode[];
}

export interface CoachBoardRow extends Signal {
  athlete_id: string;
  name: string;
  /** Percent; null without shots. */
  accuracy_30d: number | null;
  days_since_session: number | null;
  /** The plan's present week; the numbers are of sessions. */
  plan: { week: number; done: number; planned: number } | null;
}

/** Counts of athletes, unless said otherwise. */
export interface CoachBoardRollup {
  athletes: number;
  attention: number;
  caution: number;
  ready: number;
  /** Today, by heart rate variability. */
  readiness_ready: number;
  readiness_caution: number;
  readiness_rest: number;
  /** Who shares heart rate variability and has some. */
  readiness_n: number;
  overtrained: number;
  /** Whose form is known: `overtrained` counts among them alone. */
  form_n?: number;
  plans_active: number;
  off_plan: number;
  /** Percent of this week's planned sessions that are done; null when nothing is planned. */
  week_pct: number | null;
  check_in_n?: number;
  checked_in_today?: number;
  /** Without a check-in for three days or more. */
  missed_check_in?: number;
  /** Who went quiet and isn't listed in `attention`. */
  stopped_more: number;
}

/** The squad today, as the server sees it. Its lists stay in their order. */
export interface CoachBoard {
  /** The reader has limited analytics for themselves: there is neither readiness nor form. */
  analytics_restricted?: boolean;
  rollup: CoachBoardRollup;
  attention: CoachBoardAttention[];
  heatmap: ReadinessHeatmap;
  rows: CoachBoardRow[];
}

export const COACH_BOARD_PATH = '/coach/readiness-board';
