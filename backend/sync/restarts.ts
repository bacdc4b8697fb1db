import type { FastifyReply, FastifyRequest } from 'fastify';
import type { Transaction } from 'kysely';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { inTransaction } from '../database/transaction';
import type { Clock } from './clock';

/** The last moment of a copy from which a server went on: what came later was lost. */
export interface Loss {
  time: string;
  revision: number;
}

/** More than a busy server gives out, day and night. PostgreSQL's integers last for 34 years of it. */
const REVISIONS_PER_SECOND = 2;
/** What many devices may send at once, just after a copy. */
const MORE_REVISIONS = 1000;
/** A clock that is set wrong must not use them up. */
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
    const passed = now - Date.parse(last.machine_time ?? last.time);
    const seconds = Math.min(Math.max(passed, 0) / 1000, MOST_SECONDS);
    const skipped = MORE_REVISIONS + Math.ceil(seconds * REVISIONS_PER_SECOND);
    const revision = last.revision + skipped;
    // Behind a clock that was set back, each change takes a millisecond.
    const time = new Date(Math.max(now, before + skipped)).toISOString();
    const machine_time = new Date(now).toISOString();
    await transaction.updateTable('clock').set({ revision, time, machine_time }).execute();
    await transaction
      .insertInto('restarts')
      .values({ last_time: last.time, last_revision: last.revision - 1, time, revision })
      .execute();
  });
}

/**
 * Null unless the server's answer of that time was lost. Devices also name the latest start before it: where the clock is
 * behind when a copy is put back, the lost times come again, but not the lost starts.
 */
export async function findLoss(
  database: Database,
  answeredAt: string,
  startedAt?: string | null,
): Promise<Loss | null> {
  const restarts = database
    .selectFrom('restarts')
    .select(['last_time as time', 'last_revision as revision'])
    .limit(1);
  const isStartLost =
    startedAt && !(await restarts.where('restarts.time', '=', startedAt).executeTakeFirst());
  const loss = isStartLost
    ? restarts.where('last_time', '<', startedAt).orderBy('last_time', 'desc')
    : restarts
        .where('restarts.time', '>', startedAt ?? answeredAt)
        .where('last_time', '<', answeredAt)
        .orderBy('last_time');
  return (await loss.executeTakeFirst()) ?? null;
}

/** The latest one. It belongs to a time that was read before, never after. */
export async function findStart(database: Database): Promise<string> {
  const { time } = await database
    .selectFrom('restarts')
    .select(({ fn }) => fn.max('time').as('time'))
    .executeTakeFirstOrThrow();
  return time;
}

/** The first revision after the restart by which this one was lost; undefined if it was not. */
export async function restartAfter(
  transaction: Transaction<Tables>,
  revision: number,
): Promise<number | undefined> {
  const restart = await transaction
    .selectFrom('restarts')
    .select(['last_revision', 'revision'])
    .where('revision', '>', revision)
    .orderBy('revision')
    .limit(1)
    .executeTakeFirst();
  return restart && restart.last_revision < revision ? restart.revision : undefined;
}

const changedAt = new WeakMap<FastifyRequest, string>();

/** The device may leave before its next synchronisation: with this answer it knows what `findLoss` asks for. */
export function tellChange(request: FastifyRequest, { time }: Clock): void {
  changedAt.set(request, time);
}

export const addChangeTimes =
  (database: Database) => async (request: FastifyRequest, reply: FastifyReply) => {
    const time = changedAt.get(request);
    if (!time) return;
    reply.headers({ 'X-Changed-At': time, 'X-Started-At': await findStart(database) });
  };
