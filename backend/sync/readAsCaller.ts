import type { FastifyRequest } from 'fastify';
import { requireSession } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { readAsUser, type Sight } from './readAsUser';

/** `readAsUser` for whoever sent the request. */
export async function readAsCaller<Result>(
  database: Database,
  request: FastifyRequest,
  read: (sight: Sight) => Promise<Result>,
): Promise<Result> {
  const { userId } = await requireSession(database, request);
  return readAsUser(database, userId, read);
}
