import type { TFunction } from 'i18next';
import { path } from '@/server/endpoints/path';
import { withQuery } from '@/server/endpoints/withQuery';
import type {
  TeamAlertType,
  TeamAnalyticsPeriod,
  TeamComplianceWeek,
  TeamTrendWeek,
} from '../model/teamReports';
import type { ComplianceHeatmapRow } from './ComplianceHeatmap';

export const TEAM_ANALYTICS_PERIODS: readonly TeamAnalyticsPeriod[] = ['30d', '90d'];

export const PERIOD_LABEL_KEYS = {
  '30d': 'teamAnalytics.period30d',
  '90d': 'teamAnalytics.period90d',
} as const satisfies Record<TeamAnalyticsPeriod, string>;

export const ALERT_LABEL_KEYS = {
  declining_accuracy: 'teamAnalytics.alert_declining',
  inactive: 'teamAnalytics.alert_inactive',
  position_weakness: 'teamAnalytics.alert_weakness',
  low_compliance: 'teamAnalytics.alert_lowCompliance',
  load_ramp: 'teamAnalytics.alert_loadRamp',
  acwr_high: 'teamAnalytics.alert_acwrHigh',
  monotony_high: 'teamAnalytics.alert_monotonyHigh',
} as const satisfies Record<TeamAlertType, string>;

/** What kind of alert it is; one of a newer server's shows as it is stored. */
export function alertKind(type: string, t: TFunction): string {
  return Object.hasOwn(ALERT_LABEL_KEYS, type) ? t(ALERT_LABEL_KEYS[type as TeamAlertType]) : type;
}

/** What an accuracy stands on: "2 sessions · 40 shots". */
export function workText(sessions: number, shots: number, t: TFunction): string {
  const texts = [
    t('teamAnalytics.sessionCount', { count: sessions }),
    t('shooting.shotCount', { count: shots }),
  ];
  return texts.join(' · ');
}

/** `week` comes from an earlier report; without one it is the current week. */
export function teamAnalyticsPath(
  teamId: string,
  options: { period?: string; week?: string | null } = {},
): string {
  const { period, week } = options;
  return withQuery(path`/team-analytics/teams/${teamId}`, { period, week });
}

export function trendArrow(trend: string | null | undefined): '↑' | '↓' | '→' {
  if (trend === 'up') return '↑';
  return trend === 'down' ? '↓' : '→';
}

export function toComplianceHeatmapData(
  compliance: TeamComplianceWeek | null | undefined,
): ComplianceHeatmapRow[] {
  return (compliance?.rows ?? []).map(({ id, name, percentage, daily }) => ({
    athleteId: id,
    athleteName: name,
    weeklyPercentage: percentage,
    dailyStatus: (daily ?? []).map(({ date, status, completed_count, total_count }) => ({
      date,
      status,
      completedCount: completed_count,
      totalCount: total_count,
    })),
  }));
}

/** Percent of the chart's height; a week without hits still shows where it stands. */
export function trendBarHeight({ accuracy }: Pick<TeamTrendWeek, 'accuracy'>): number {
  return Math.min(Math.max(accuracy ?? 0, 2), 100);
}

export function hasTrendData(points: readonly TeamTrendWeek[] | null | undefined): boolean {
  return points?.some(({ accuracy }) => accuracy !== null) ?? false;
}
