import { apiClient } from '@/server/apiClient';
import type {
  RosterAlerts,
  RosterLeaderboard,
  RosterTrend,
  TeamAnalyticsOverview,
} from '../model/teamReports';

/** The whole roster in four reports: all of them, or none. */
export async function loadRosterAnalytics() {
  const ask = <Report>(path: string) => apiClient.get<{ data: Report }>(`/team-analytics/${path}`);
  const [overview, leaders, attention, trends] = await Promise.all([
    ask<TeamAnalyticsOverview>('overview'),
    ask<RosterLeaderboard>('leaderboard?limit=10'),
    ask<RosterAlerts>('needs-attention'),
    ask<RosterTrend>('trends?period=90d'),
  ]);
  return {
    overview: overview.data,
    leaders: leaders.data.leaderboard ?? [],
    alerts: attention.data.alerts ?? [],
    weeks: trends.data.team_trend ?? [],
  };
}
