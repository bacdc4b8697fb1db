import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import type {
  RosterAlerts,
  RosterLeaderboard,
  RosterTrend,
  TeamAnalyticsOverview,
} from '@/features/teams/model/teamReports';
import type { Language } from '@/i18n/languages';
import { readAbsences } from '../coach/readAbsences';
import { readRoster, splitByLimits } from '../coach/roster';
import type { Sight } from '../sync/readAsUser';
import { listAlerts, shootingFindings } from './alerts';
import {
  firstOfDays,
  leaders,
  MONTH_DAYS,
  preciseAccuracy,
  readShootings,
  type Shooting,
  shootingByAthlete,
  tallyOf,
  WEEK_DAYS,
  weekly,
} from './shootings';

async function readSquad(
  sight: Sight,
  days: number,
  today: string,
): Promise<{ athletes: Athlete[]; shootings: Shooting[] }> {
  const { reported } = await splitByLimits(sight, await readRoster(sight));
  const ids = reported.map(({ id }) => id);
  return { athletes: reported, shootings: await readShootings(sight, ids, days, today) };
}

export async function rosterOverview(sight: Sight, today: string): Promise<TeamAnalyticsOverview> {
  const { athletes, shootings } = await readSquad(sight, MONTH_DAYS, today);
  const week = firstOfDays(WEEK_DAYS, today);
  return {
    total_athletes: athletes.length,
    active_athletes: new Set(shootings.map(({ athleteId }) => athleteId)).size,
    average_accuracy: preciseAccuracy(tallyOf(shootings)),
    sessions_this_week: shootings.filter(({ day }) => day >= week).length,
    sessions_this_month: shootings.length,
  };
}

export async function rosterLeaderboard(
  sight: Sight,
  limit: number,
  today: string,
): Promise<RosterLeaderboard> {
  const { athletes, shootings } = await readSquad(sight, 2 * MONTH_DAYS, today);
  const list = leaders(shootingByAthlete(athletes, shootings, MONTH_DAYS, today), preciseAccuracy);
  return {
    leaderboard: list.slice(0, limit).map(({ athlete, rank, sessions, now, accuracy, trend }) => ({
      athlete_id: athlete.id,
      rank,
      name: athleteName(athlete),
      sessions_count: sessions,
      shots_count: now.shots,
      accuracy,
      trend,
    })),
  };
}

export async function rosterAlerts(
  sight: Sight,
  today: string,
  language: Language,
): Promise<RosterAlerts> {
  const { athletes, shootings } = await readSquad(sight, 2 * MONTH_DAYS, today);
  const ids = athletes.map(({ id }) => id);
  const absences = await readAbsences(sight, ids);
  const alerts = listAlerts(shootingByAthlete(athletes, shootings, MONTH_DAYS, today), (shooting) =>
    shootingFindings(shooting, MONTH_DAYS, today, language, absences.get(shooting.athlete.id)),
  );
  return {
    alerts: alerts.map(({ id, type, ...alert }) => ({
      athlete_id: id,
      alert_type: type,
      ...alert,
    })),
  };
}

export async function rosterTrend(sight: Sight, days: number, today: string): Promise<RosterTrend> {
  const { shootings } = await readSquad(sight, days, today);
  return {
    team_trend: weekly(shootings, days, today).map((week) => ({
      accuracy: preciseAccuracy(tallyOf(week.shootings)) ?? 0,
      sessions_count: week.shootings.length,
    })),
  };
}
