import type { FastifyRequest } from 'fastify';
import type { Database } from '../database/openDatabase';
import { limitRequests } from './limitRequests';

/** Years of records and a team's photos are less. More would only fill the devices of others. */
const MEGABYTES_AN_HOUR = 200;

/** Without a length, as much as any request may have. */
export const sentBytes = ({ headers }: FastifyRequest) =>
  Number(headers['content-length'] ?? 16 * 1024 * 1024);

/** Counts what an account sends to be kept, or has the server copy. */
export function limitSent(database: Database, userId: string, bytes: number): Promise<void> {
  return limitRequests(database, `kilobytes of ${userId}`, {
    limit: MEGABYTES_AN_HOUR * 1024,
    seconds: 3600,
    amount: Math.ceil(bytes / 1024),
  });
}
