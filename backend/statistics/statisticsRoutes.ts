import { z } from 'zod';
import type { Database } from '../database/openDatabase';
import { requestLanguage } from '../http/refusal';
import { todayOf } from '../http/todayOf';
import type { Api } from '../http/validation';
import { readAsCaller } from '../sync/readAsCaller';
import { compareDiaries } from './compareDiaries';
import { loadForecast, loadProjection, loadSeries } from './loadReports';
import { readLoadedAthlete } from './loadRights';
import { rangeVolume, recordedShooting } from './shootingReports';

const id = z.string().min(1).max(100);
const ofAthlete = z.object({ athlete_id: id });
const ofDays = (usual: number) =>
  ofAthlete.extend({ days: z.coerce.number().int().min(1).max(366).default(usual) });
const ofRange = ofAthlete.extend({ start_date: z.iso.date(), end_date: z.iso.date() });

const periods = { '7d': 7, '30d': 30, '90d': 90 };
const comparison = z.object({
  'athlete_ids[]': z.array(id).min(2).max(6),
  period: z.enum(['7d', '30d', '90d']).default('30d'),
});

/** Reports on what the reader sees, up to the reader's own day. */
export function addStatistics(api: Api, database: Database): void {
  api.get('/diary-entries/pmc', { schema: { querystring: ofDays(90) } }, async (request) => {
    const { athlete_id, days } = request.query;
    const data = await readAsCaller(database, request, async (sight) =>
      loadSeries(sight, await readLoadedAthlete(sight, athlete_id), days, todayOf(request)),
    );
    return { data };
  });

  api.get(
    '/diary-entries/pmc/forecast',
    { schema: { querystring: ofAthlete } },
    async (request) => {
      const language = requestLanguage(request);
      const data = await readAsCaller(database, request, async (sight) => {
        const athlete = await readLoadedAthlete(sight, request.query.athlete_id);
        return loadForecast(sight, athlete, todayOf(request), language);
      });
      return { data };
    },
  );

  const projected = { schema: { querystring: ofDays(14) } };
  api.get('/diary-entries/pmc/planned-projection', projected, async (request) => {
    const { athlete_id, days } = request.query;
    const data = await readAsCaller(database, request, async (sight) =>
      loadProjection(sight, await readLoadedAthlete(sight, athlete_id), days, todayOf(request)),
    );
    return { data };
  });

  api.get(
    '/shooting-stats/range-volume',
    { schema: { querystring: ofDays(90) } },
    async (request) => {
      const { athlete_id, days } = request.query;
      const data = await readAsCaller(database, request, (sight) =>
        rangeVolume(sight, athlete_id, days, todayOf(request)),
      );
      return { data };
    },
  );

  api.get(
    '/diary-entries/shooting-stats',
    { schema: { querystring: ofRange } },
    async (request) => {
      const { athlete_id, start_date, end_date } = request.query;
      const today = todayOf(request);
      const isOver = end_date < today;
      const data = await readAsCaller(database, request, (sight) =>
        recordedShooting(sight, athlete_id, start_date, isOver ? end_date : today),
      );
      return { data };
    },
  );

  api.get(
    '/athletes/diary-comparison',
    { schema: { querystring: comparison } },
    async (request) => {
      const { period, 'athlete_ids[]': ids } = request.query;
      const athletes = await readAsCaller(database, request, (sight) =>
        compareDiaries(sight, ids, periods[period], todayOf(request)),
      );
      return { data: { athletes } };
    },
  );
}
