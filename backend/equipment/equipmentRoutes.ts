import { z } from 'zod';
import type { Database } from '../database/openDatabase';
import { todayOf } from '../http/todayOf';
import type { Api } from '../http/validation';
import { readAsCaller } from '../sync/readAsCaller';
import { readEquipment } from './readEquipment';

const ofItem = z.object({ id: z.string().min(1).max(100) });

export function addEquipment(api: Api, database: Database): void {
  api.get('/equipment/:id', { schema: { params: ofItem } }, async (request) => ({
    data: await readAsCaller(database, request, (sight) =>
      readEquipment(sight, request.params.id, todayOf(request)),
    ),
  }));
}
