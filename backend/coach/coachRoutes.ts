import type { Database } from '../database/openDatabase';
import { todayOf } from '../http/todayOf';
import type { Api } from '../http/validation';
import { readAsCaller } from '../sync/readAsCaller';
import { readinessBoard } from './readinessBoard';

export function addCoachBoard(api: Api, database: Database): void {
  api.get('/coach/readiness-board', async (request) => ({
    data: await readAsCaller(database, request, (sight) => readinessBoard(sight, todayOf(request))),
  }));
}
