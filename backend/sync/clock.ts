import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';

/** One row that every writing transaction raises first: it puts the commits into one order. */
export interface Clock {
  /** The stamp of whatever this transaction writes. */
  revision: number;
  /** Devices keep the latest they have seen as their cursor, so it never stands still or goes back. */
  time: string;
}

export async function raiseClock(transaction: Transaction<Tables>): Promise<Clock> {
  const last = await transaction
    .updateTable('clock')
    .set((row) => ({ revision: row('revision', '+', 1) }))
    .returningAll()
    .executeTakeFirstOrThrow();
  const now = new Date().toISOString();
  const time = last.time < now ? now : new Date(Date.parse(last.time) + 1).toISOString();
  await transaction.updateTable('clock').set({ time, machine_time: now }).execute();
  return { revision: last.revision, time };
}

export function readClock(transaction: Transaction<Tables>): Promise<Clock> {
  return transaction.selectFrom('clock').select(['revision', 'time']).executeTakeFirstOrThrow();
}
