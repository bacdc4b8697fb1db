import { rowsBy } from '@/data/rows';
import type { Athlete } from '@/features/athletes/model/athlete';
import { isArchivedAthlete } from '@/features/athletes/model/rosterOrder';
import { type AthleteAvailability, daysIdle } from '@/features/health/model/availability';
import { liveShots } from '@/features/shooting/liveShots';
import { accuracyOf, sessionTotals } from '@/features/shooting/model/dryFireBoard';
import { isDeletedSession } from '@/features/shooting/model/liveSessions';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { addDays, dayAfter, daysBetween, parseDate, toDateString } from '@/shared/days';
import { memberIds } from '../members';
import type { AthleteTeam } from '../model/team';

interface Records {
  athletes: readonly Athlete[];
  athleteTeams: readonly AthleteTeam[];
  shootingSessions: readonly ShootingSession[];
  shots: readonly Shot[];
  athleteAvailabilities: readonly AthleteAvailability[];
}

export interface TeamDashboard {
  activeAthletes: number;
  sessionsThisWeek: number;
  sessionsThisMonth: number;
  shots: number;
  hits: number;
  /** The best first. */
  leaders: { athlete: Athlete; accuracy: number; sessions: number }[];
  alerts: TeamAlert[];
}

export type TeamAlert = { athlete: Athlete } & (
  | { type: 'inactive' /** Since the last session of these weeks. */; days: number | null }
  | { type: 'low_accuracy'; accuracy: number }
);

/** All in days that end with today. */
const MONTH = 30;
const WEEK = 7;
const ACTIVE = 14;
const LOW_ACCURACY = 60;
const LEADERS = 5;
const ALERTS = 3;

/** What a team has shot lately. Archived athletes count nowhere. */
export function teamDashboard(records: Records, teamId: string, today: string): TeamDashboard {
  const firstOf = (days: number) => toDateString(addDays(parseDate(today), 1 - days));
  const [monthStart, weekStart] = [firstOf(MONTH), firstOf(WEEK)];
  const dashboard: TeamDashboard = {
    activeAthletes: 0,
    sessionsThisWeek: 0,
    sessionsThisMonth: 0,
    shots: 0,
    hits: 0,
    leaders: [],
    alerts: [],
  };
  const ids = memberIds(records.athleteTeams, teamId);
  for (const athlete of records.athletes) {
    if (!ids.has(athlete.id) || isArchivedAthlete(athlete)) continue;
    const sessions = rowsBy(records.shootingSessions, 'athlete_id', athlete.id).filter(
      (session) =>
        session.session_date >= monthStart &&
        session.session_date <= today &&
        !isDeletedSession(session),
    );
    const shot = { shots: 0, hits: 0 };
    let lastDay = '';
    for (const session of sessions) {
      const totals = sessionTotals(session, liveShots(records.shots, session.id));
      shot.shots += totals.shots;
      shot.hits += totals.hits;
      if (session.session_date > lastDay) lastDay = session.session_date;
      if (session.session_date >= weekStart) dashboard.sessionsThisWeek += 1;
    }
    dashboard.sessionsThisMonth += sessions.length;
    dashboard.shots += shot.shots;
    dashboard.hits += shot.hits;
    if (sessions.length > 0) dashboard.activeAthletes += 1;
    // Of an athlete who withholds hers, only the user's own records are here.
    if (athlete.is_guest || athlete.is_withheld) continue;
    const accuracy = accuracyOf(shot);
    if (shot.shots > 0) {
      dashboard.leaders.push({ athlete, accuracy, sessions: sessions.length });
    }
    const away = rowsBy(records.athleteAvailabilities, 'athlete_id', athlete.id);
    if (daysIdle(away, lastDay || dayAfter(monthStart, -1), today) >= ACTIVE) {
      const days = lastDay ? daysBetween(lastDay, today) : null;
      dashboard.alerts.push({ athlete, type: 'inactive', days });
    } else if (shot.shots > 0 && accuracy < LOW_ACCURACY) {
      dashboard.alerts.push({ athlete, type: 'low_accuracy', accuracy });
    }
  }
  dashboard.leaders.sort((one, other) => other.accuracy - one.accuracy);
  dashboard.leaders.length = Math.min(dashboard.leaders.length, LEADERS);
  dashboard.alerts.length = Math.min(dashboard.alerts.length, ALERTS);
  return dashboard;
}
