import type { FastifyRequest } from 'fastify';
import type { Transaction } from 'kysely';
import { requireConfirmedAddress } from '../accounts/requireConfirmedAddress';
import { requireSession, type Session } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { inTransaction } from '../database/transaction';
import { recordTurns } from '../http/accountTurns';
import { limitChange } from '../http/largeReads';
import { limitSent, sentBytes } from '../http/limitSent';
import { type Clock, raiseClock } from './clock';
import { tellChange } from './restarts';

export interface Turn {
  transaction: Transaction<Tables>;
  clock: Clock;
  session: Session;
}

/**
 * For whatever changes a user's records, or who sees them: one request after the other, in the order of
 * their stamps.
 */
export function changeAsUser<Result>(
  database: Database,
  request: FastifyRequest,
  change: (turn: Turn) => Promise<Result>,
): Promise<Result> {
  return changeEarly(database, request, async (turn) => {
    await requireConfirmedAddress(turn.transaction, turn.session.userId);
    return change(turn);
  });
}

/** The same for what somebody may do before the address is confirmed. */
export async function changeEarly<Result>(
  database: Database,
  request: FastifyRequest,
  change: (turn: Turn) => Promise<Result>,
): Promise<Result> {
  // Strangers must not keep others waiting.
  const { userId } = await requireSession(database, request);
  const work = async (transaction: Transaction<Tables>) => {
    limitChange(transaction);
    const clock = await raiseClock(transaction);
    tellChange(request, clock);
    // The account may have been deleted while this request waited.
    const session = await requireSession(transaction, request);
    // Here it costs no commit of its own, and what is refused doesn't count.
    await limitSent(transaction, userId, sentBytes(request));
    return change({ transaction, clock, session });
  };
  return recordTurns.run(userId, () => inTransaction(database, work));
}
