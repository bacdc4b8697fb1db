import type { Transaction } from 'kysely';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { inTransaction } from '../database/transaction';

/** The last moment of a copy from which a server went on: what came later was lost. */
export interface Loss {
  time: string;
  revision: number;
}

/** More than a busy server gives out. */
const REVISIONS_PER_SECOND = 10;
/** A clock that is set wrong must not use them up: PostgreSQL's integers end. */
const MOST_SECONDS = 10_000_000;

/**
 * Each start leaves out the time since the last change, with the revisions that this time may have had. So whoever
 * names one of these has it from a database that was lost, and that this one is an older copy of.
 */
export function noteStart(database: Database): Promise<void> {
  return inTransaction(database, async (transaction) => {
    // Raised first, as by everybody who writes.
    const last = await transaction
      .updateTable('clock')
      .set((row) => ({ revision: row('revision', '+', 1) }))
      .returningAll()
      .executeTakeFirstOrThrow();
    const [before, now] = [Date.parse(last.time), Date.now()];
    const seconds = Math.min(Math.max(now - before, 0) / 1000, MOST_SECONDS);
    const revision = last.revision + Math.ceil((seconds + 10) * REVISIONS_PER_SECOND);
    const time = new Date(Math.max(now, before + 1)).toISOString();
    await transaction.updateTable('clock').set({ revision, time }).execute();
    await transaction
      .insertInto('restarts')
      .values({ last_time: last.time, last_revision: last.revision - 1, time, revision })
      .execute();
  });
}

/** Null unless the server's answer of that time was lost. */
export async function findLoss(database: Database, answeredAt: string): Promise<Loss | null> {
  const restart = await database
    .selectFrom('restarts')
    .select(['last_time as time', 'last_revision as revision'])
    .where('last_time', '<', answeredAt)
    .where('time', '>', answeredAt)
    .executeTakeFirst();
  return restart ?? null;
}

/** The first revision after the restart by which this one was lost; undefined if it was not. */
export async function restartAfter(
  transaction: Transaction<Tables>,
  revision: number,
): Promise<number | undefined> {
  const restart = await transaction
    .selectFrom('restarts')
    .select('revision')
    .where('last_revision', '<', revision)
    .where('revision', '>', revision)
    .executeTakeFirst();
  return restart?.revision;
}
