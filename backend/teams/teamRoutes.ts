import { z } from 'zod';
import { snapToWeekStart } from '@/shared/weeks';
import type { Database } from '../database/openDatabase';
import { requestLanguage } from '../http/refusal';
import { todayOf } from '../http/todayOf';
import type { Api } from '../http/validation';
import { readAsCaller } from '../sync/readAsCaller';
import { rosterAlerts, rosterLeaderboard, rosterOverview, rosterTrend } from './rosterReports';
import { teamReport } from './teamReport';

const best = z.object({ limit: z.coerce.number().int().min(1).max(100).default(10) });
const periods = { '30d': 30, '90d': 90 };
const period = z.enum(['30d', '90d']);
const ofTeam = z.object({ id: z.string().min(1).max(100) });
const ofPeriod = z.object({ period: period.default('90d') });
const ofWeek = z.object({ period: period.default('30d'), week: z.iso.date().optional() });

/** What a coach asks about all athletes, or about a team. */
export function addTeamAnalytics(api: Api, database: Database): void {
  api.get('/team-analytics/overview', async (request) => ({
    data: await readAsCaller(database, request, (sight) => rosterOverview(sight, todayOf(request))),
  }));

  api.get('/team-analytics/leaderboard', { schema: { querystring: best } }, async (request) => ({
    data: await readAsCaller(database, request, (sight) =>
      rosterLeaderboard(sight, request.query.limit, todayOf(request)),
    ),
  }));

  api.get('/team-analytics/needs-attention', async (request) => ({
    data: await readAsCaller(database, request, (sight) =>
      rosterAlerts(sight, todayOf(request), requestLanguage(request)),
    ),
  }));

  api.get('/team-analytics/trends', { schema: { querystring: ofPeriod } }, async (request) => ({
    data: await readAsCaller(database, request, (sight) =>
      rosterTrend(sight, periods[request.query.period], todayOf(request)),
    ),
  }));

  const ofOne = { schema: { params: ofTeam, querystring: ofWeek } };
  api.get('/team-analytics/teams/:id', ofOne, async (request) => {
    const { id } = request.params;
    const { period, week } = request.query;
    const today = todayOf(request);
    const monday = snapToWeekStart(week ?? today, 'monday');
    const data = await readAsCaller(database, request, (sight) =>
      teamReport(sight, id, { period, week: monday }, today, requestLanguage(request)),
    );
    return { data };
  });
}
