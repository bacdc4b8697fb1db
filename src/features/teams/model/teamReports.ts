import type { DayPlanStatus } from '@/features/plans/model/weekCompliance';
import type { ReadinessHeatmap, ReadinessState } from './readinessHeatmap';

/** Accuracies are percentages. */
export type AccuracyTrend = 'up' | 'down' | 'stable';

type AlertSeverity = 'critical' | 'warning';

/** GET /team-analytics/overview: the whole roster. */
export interface TeamAnalyticsOverview {
  total_athletes: number;
  active_athletes: number;
  /** Null without shots. */
  average_accuracy: number | null;
  sessions_this_week: number;
  sessions_this_month: number;
}

/** GET /team-analytics/leaderboard */
export interface RosterLeaderboard {
  /** By rank. */
  leaderboard: RosterLeader[];
}

export interface RosterLeader {
  athlete_id: string;
  /** 1 first. */
  rank: number;
  name: string;
  sessions_count: number;
  shots_count: number;
  accuracy: number;
  trend: AccuracyTrend;
}

/** GET /team-analytics/needs-attention */
export interface RosterAlerts {
  alerts: RosterAlert[];
}

type ShootingAlertType = 'declining_accuracy' | 'inactive' | 'position_weakness';

export interface RosterAlert {
  athlete_id: string;
  alert_type: ShootingAlertType;
  severity: AlertSeverity;
  name: string;
  /** A sentence in the reader's language. */
  message: string;
}

/** GET /team-analytics/trends */
export interface RosterTrend {
  /** Week by week, oldest first. */
  team_trend: RosterTrendWeek[];
}

export interface RosterTrendWeek {
  /** 0 for a week without shots. */
  accuracy: number;
  sessions_count: number;
}

/** GET /team-analytics/teams/{id}. Its numbers are shown as they come. */
export interface TeamAnalyticsDetail {
  team: { name: string; color: string | null };
  period: TeamAnalyticsPeriod;
  /** Members left out because they restricted what their data is used for. */
  hidden_count: number;
  overview: TeamFigures;
  readiness_heatmap: ReadinessHeatmap;
  alerts: TeamAlert[];
  compliance: TeamComplianceWeek | null;
  /** By rank. */
  leaderboard: TeamLeader[];
  /** Oldest first; the last is this week. */
  trend: TeamTrendWeek[];
  /** One for each athlete of the report. */
  rows: SquadRow[];
}

export type TeamAnalyticsPeriod = '30d' | '90d';

export interface TeamFigures {
  /** Of the report: without hidden ones. */
  athletes: number;
  /** With a session in the last 7 days. */
  active: number;
  avg_accuracy: number | null;
  sessions_week: number;
  sessions_month: number;
  /** TSS. */
  total_load: number;
  total_km: number;
  /** Athletes who share their heart rate variability and have some. */
  readiness_n: number;
  readiness_ready: number;
  readiness_caution: number;
  readiness_rest: number;
}

export type TeamAlertType =
  ShootingAlertType | 'low_compliance' | 'load_ramp' | 'acwr_high' | 'monotony_high';

export interface TeamAlert {
  /** Of the athlete. */
  id: string;
  type: TeamAlertType;
  severity: AlertSeverity;
  name: string;
  /** A sentence in the reader's language. */
  message: string;
}

/** How one week's plans were carried out. */
export interface TeamComplianceWeek {
  /** Athletes with an active plan. */
  rows: {
    id: string;
    name: string;
    percentage: number;
    /** Monday first. */
    daily: { date: string; status: DayPlanStatus; completed_count: number; total_count: number }[];
  }[];
  /** A Monday. */
  week_start: string;
  week_label: string;
  is_current_week: boolean;
  /** What to ask for to see the week before or after. */
  prev_week: string;
  next_week: string;
  /** Null while nothing was due. */
  team_average: number | null;
}

interface TeamLeader {
  /** Of the athlete. */
  id: string;
  rank: number;
  name: string;
  sessions: number;
  shots: number;
  accuracy: number;
  trend: AccuracyTrend;
}

export interface TeamTrendWeek {
  label: string;
  /** Null for a week without shots. */
  accuracy: number | null;
}

export interface SquadRow {
  /** Of the athlete. */
  id: string;
  name: string;
  /** Null when the athlete doesn't share it. */
  readiness: ReadinessState | null;
  accuracy: number | null;
  trend: AccuracyTrend;
  sessions: number;
  /** TSS of the period; 0 also when the athlete doesn't share it. */
  load: number;
  compliance: number | null;
}
