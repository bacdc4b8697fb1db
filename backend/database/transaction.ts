import { setTimeout as pause } from 'node:timers/promises';
import type { Transaction } from 'kysely';
import type { Database } from './openDatabase';
import type { Tables } from './tables';

const attempts = 8;

/** Another transaction was in the way: the same work may succeed in a moment. */
export function isContention(error: unknown): boolean {
  const { code, errcode = 0 } = Object(error) as { code?: unknown; errcode?: number };
  // PostgreSQL: serialization failure, deadlock. SQLite: busy and locked, whose finer codes lie above the byte.
  return (
    code === '40001' ||
    code === '40P01' ||
    (code === 'ERR_SQLITE_ERROR' && [5, 6].includes(errcode & 0xff))
  );
}

export async function retryContention<Result>(work: () => Promise<Result>): Promise<Result> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await work();
    } catch (error) {
      if (attempt === attempts || !isContention(error)) throw error;
      await pause(Math.random() * 50 * 2 ** attempt);
    }
  }
}

/**
 * Runs `work` as one transaction, again when another one was in the way; a request that never gets
 * through is answered with 503. So `work` must have no effects outside the database, and must use
 * `transaction` only: SQLite has one connection, and a query past it would wait for ever.
 */
export function inTransaction<Result>(
  database: Database,
  work: (transaction: Transaction<Tables>) => Promise<Result>,
): Promise<Result> {
  return retryContention(() => database.transaction().execute(work));
}
