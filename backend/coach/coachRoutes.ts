import { z } from 'zod';
import type { Database } from '../database/openDatabase';
import { todayOf } from '../http/todayOf';
import type { Api } from '../http/validation';
import { readAsCaller } from '../sync/readAsCaller';
import { readinessBoard } from './readinessBoard';
import { readSharedReadiness } from './sharedReadiness';

const ofAthlete = z.object({ id: z.string().min(1).max(100) });

export function addCoachBoard(api: Api, database: Database): void {
  api.get('/athletes/:id/readiness', { schema: { params: ofAthlete } }, async (request) => ({
    data: await readAsCaller(database, request, (sight) =>
      readSharedReadiness(sight, request.params.id, todayOf(request)),
    ),
  }));

  api.get('/coach/readiness-board', async (request) => ({
    data: await readAsCaller(database, request, (sight) => readinessBoard(sight, todayOf(request))),
  }));
}
