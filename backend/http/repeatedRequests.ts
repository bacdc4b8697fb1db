import { createHmac } from 'node:crypto';
import type { FastifyRequest } from 'fastify';
import type { Transaction } from 'kysely';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';

/** The app sends a request again when its answer was lost, and gives up after less than this. */
export const repeatedMs = 3 * 60 * 1000;

/**
 * Tells a repeated request by its sign-in, its device and its body. Bodies hold passwords, so the hash
 * needs a `key` that is not in the database.
 */
export function hashRequest(request: FastifyRequest, key: string | Buffer): string {
  const { method, url, headers, body } = request;
  const parts = [method, url, headers.authorization, headers['x-device-id'], body];
  return createHmac('sha256', key).update(JSON.stringify(parts)).digest('base64url');
}

/** Call it in the transaction that does what the request wants. */
export async function noteAnswered(transaction: Transaction<Tables>, hash: string): Promise<void> {
  const now = Date.now();
  const answered_at = new Date(now).toISOString();
  await transaction
    .deleteFrom('answered_requests')
    .where('answered_at', '<', new Date(now - repeatedMs).toISOString())
    .execute();
  // What was undone meanwhile can be done again.
  await transaction
    .insertInto('answered_requests')
    .values({ hash, answered_at })
    .onConflict((conflict) => conflict.column('hash').doUpdateSet({ answered_at }))
    .execute();
}

async function wasAnswered(database: Database, hash: string): Promise<boolean> {
  const answered = await database
    .selectFrom('answered_requests')
    .select('hash')
    .where('hash', '=', hash)
    .where('answered_at', '>=', new Date(Date.now() - repeatedMs).toISOString())
    .executeTakeFirst();
  return answered !== undefined;
}

/** `work` has noted the request in its transaction. If it is refused only for that, all is well. */
export async function allowRepeated(
  database: Database,
  hash: string,
  work: () => Promise<void>,
): Promise<void> {
  try {
    await work();
  } catch (refusal) {
    if (!(await wasAnswered(database, hash))) throw refusal;
  }
}
