import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { sortedRoster } from '@/features/athletes/model/roster';
import { partitionArchivedAthletes } from '@/features/athletes/model/rosterOrder';
import { sumNumbers } from '@/features/diary/model/sumNumbers';
import type { ReadinessHeatmap } from '@/features/teams/model/readinessHeatmap';
import type { AthleteTeam, Team } from '@/features/teams/model/team';
import type {
  SquadRow,
  TeamAnalyticsDetail,
  TeamAnalyticsPeriod,
  TeamFigures,
} from '@/features/teams/model/teamReports';
import type { Language } from '@/i18n/languages';
import { lastNDayKeys, parseDate } from '@/shared/days';
import { rounded } from '@/shared/rounded';
import { getDaysOfWeek } from '@/shared/weeks';
import { absentOn, readAbsences } from '../coach/readAbsences';
import { readReadiness } from '../coach/readiness';
import { splitByLimits } from '../coach/roster';
import { formatDayAndMonth } from '../documents/documentDays';
import { Refusal, type Texts } from '../http/refusal';
import { readFollowedPlans } from '../plans/readFollowedPlans';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { complianceWeek } from './complianceWeek';
import { readLoads } from './loads';
import type { ReportedAthlete } from './reportedAthlete';
import {
  firstOfDays,
  leaders,
  MONTH_DAYS,
  readShootings,
  shootingByAthlete,
  tallyOf,
  WEEK_DAYS,
  weekly,
} from './shootings';
import { teamAlerts } from './teamAlerts';

const unknownTeam: Texts = {
  en: 'There is no such team, or you can’t see it.',
  cs: 'Takový tým neexistuje, nebo ho nevidíte.',
  de: 'Dieses Team gibt es nicht, oder Sie können es nicht sehen.',
  pl: 'Nie ma takiej drużyny lub nie masz do niej dostępu.',
  fr: 'Cette équipe n’existe pas, ou vous ne pouvez pas la voir.',
};

const periodDays: Record<TeamAnalyticsPeriod, number> = { '30d': 30, '90d': 90 };

interface Wanted {
  period: TeamAnalyticsPeriod;
  /** The Monday of the week whose plans are shown. */
  week: string;
}

/** One team, as far as the reader sees its members and what they share. */
export async function teamReport(
  sight: Sight,
  teamId: string,
  { period, week }: Wanted,
  today: string,
  language: Language,
): Promise<TeamAnalyticsDetail> {
  const [team] = await readRecords<Team>(sight, { type: 'team', ids: [teamId] });
  if (!team) throw new Refusal(404, unknownTeam);
  const { reported, hidden } = await splitByLimits(sight, await readMembers(sight, teamId));
  const athletes = sortedRoster(reported);
  const days = periodDays[period];
  const periodKeys = lastNDayKeys(days, parseDate(today));

  // What guests shot counts for the team, as on its page.
  const memberIds = reported.map(({ id }) => id);
  const shootings = await readShootings(sight, memberIds, 2 * days, today);
  const shooting = shootingByAthlete(athletes, shootings, days, today);
  const loads = await readLoads(sight, athletes, periodKeys, today);
  const absences = await readAbsences(sight, memberIds);
  const plans = await readFollowedPlans(
    sight,
    athletes.map(({ id }) => id),
    absences,
    today,
    [...getDaysOfWeek(week, 'monday'), ...periodKeys],
  );
  const heatmap = await readReadiness(sight, athletes, today);
  const absent = absentOn(absences, today);
  const squad = athletes.map((athlete, index) => ({
    athlete,
    shooting: shooting[index]!,
    load: loads.get(athlete.id),
    plan: plans.get(athlete.id),
    absences: absences.get(athlete.id) ?? [],
  }));

  const since = (n: number) => shootings.filter(({ day }) => day >= firstOfDays(n, today));
  return {
    team: { name: team.name, color: team.color ?? null },
    period,
    hidden_count: hidden.length,
    overview: {
      athletes: athletes.length,
      active: shooting.filter(({ lastDay = '' }) => lastDay >= firstOfDays(WEEK_DAYS, today))
        .length,
      avg_accuracy: tallyOf(since(days)).accuracy,
      sessions_week: since(WEEK_DAYS).length,
      sessions_month: since(MONTH_DAYS).length,
      total_load: sumNumbers(squad.map(({ load }) => load?.total)),
      total_km: rounded(sumNumbers(squad.map(({ load }) => load?.km))),
      ...readinessFigures(heatmap, absent),
    },
    readiness_heatmap: heatmap,
    alerts: await teamAlerts(squad, days, today, language),
    compliance: complianceWeek(squad, week, today, language),
    leaderboard: leaders(shooting, (tally) => tally.accuracy).map(
      ({ athlete, rank, sessions, now, accuracy, trend }) => ({
        id: athlete.id,
        rank,
        name: athleteName(athlete),
        sessions,
        shots: now.shots,
        accuracy,
        trend,
      }),
    ),
    trend: weekly(shootings, days, today).map(({ firstDay, shootings }) => ({
      label: formatDayAndMonth(firstDay, language),
      accuracy: tallyOf(shootings).accuracy,
    })),
    rows: squad.map((each) => squadRow(each, periodKeys, heatmap, absent)),
  };
}

/** Guests too, but no archived ones. */
async function readMembers(sight: Sight, teamId: string): Promise<Athlete[]> {
  const memberships = await readRecords<AthleteTeam>(sight, {
    type: 'athlete_team',
    parentIds: [teamId],
  });
  const ids = new Set(memberships.map(({ athlete_id }) => athlete_id));
  const athletes = await readRecords<Athlete>(sight, { type: 'athlete', ids });
  return partitionArchivedAthletes(athletes).active;
}

type Absent = ReturnType<typeof absentOn>;

/** How those are today who can train. */
function readinessFigures({ rows, shared_count }: ReadinessHeatmap, absent: Absent) {
  const present = rows.filter(({ id }) => !absent.has(id));
  const count = (state: string) =>
    present.filter(({ cells }) => cells.at(-1)?.state === state).length;
  return {
    readiness_n: shared_count,
    readiness_ready: count('ready'),
    readiness_caution: count('caution'),
    readiness_rest: count('rest'),
  } satisfies Partial<TeamFigures>;
}

function squadRow(
  { athlete, shooting, load, plan }: ReportedAthlete,
  days: readonly string[],
  { rows }: ReadinessHeatmap,
  absent: Absent,
): SquadRow {
  const state = rows.find(({ id }) => id === athlete.id)?.cells.at(-1)?.state;
  const kept = plan?.complianceOn(days);
  return {
    id: athlete.id,
    name: athleteName(athlete),
    // The screen has no word for a day without a value, nor for an absence.
    readiness: !state || state === 'none' || absent.has(athlete.id) ? null : state,
    accuracy: shooting.now.accuracy,
    trend: shooting.trend,
    sessions: shooting.sessions,
    load: load?.total ?? 0,
    compliance: kept && kept.totalCount > 0 ? kept.percentage : null,
  };
}
