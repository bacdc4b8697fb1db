import type { Transaction } from 'kysely';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { inTransaction, retryContention } from '../database/transaction';
import { recordTurns } from '../http/accountTurns';
import { limitReads } from '../http/largeReads';
import type { Access } from './access';
import { type Clock, raiseClock, readClock } from './clock';
import { leavePlans } from './handOver';
import { loadAccess } from './loadAccess';
import { unmarkUnseenAthlete } from './ownProfiles';
import { batchesOf } from './records';
import { changedViews, readViews, saveViews, type View } from './views';

export interface Sight {
  transaction: Transaction<Tables>;
  clock: Clock;
  access: Access;
  views: View[];
}

/** What a user may see and do at one revision of the clock. */
export interface KnownAccess {
  revision: number;
  access: Access;
}

/**
 * Reads what a user sees at one moment. What came into sight or went out of it is written down first,
 * since devices that ask later must hear of it, too. `known` counts as long as nobody has written since.
 */
export function readAsUser<Result>(
  database: Database,
  userId: string,
  read: (sight: Sight) => Promise<Result>,
  known?: KnownAccess,
): Promise<Result> {
  return recordTurns.runWithRest(userId, () => readInTurn(database, userId, read, known));
}

async function readInTurn<Result>(
  database: Database,
  userId: string,
  read: (sight: Sight) => Promise<Result>,
  known?: KnownAccess,
): Promise<Result> {
  for (;;) {
    const answer = await inSnapshot(database, async (transaction) => {
      limitReads(transaction);
      const clock = await readClock(transaction);
      const isPresent = known?.revision === clock.revision;
      const access = isPresent ? known.access : await loadAccess(transaction, userId);
      const views = await readViews(transaction, userId);
      if (changedViews(access, views, clock).length > 0) return null;
      return { result: await read({ transaction, clock, access, views }) };
    });
    if (answer) return answer.result;
    await inTransaction(database, async (transaction) => {
      await noteViews({ transaction, clock: await raiseClock(transaction) }, userId);
    });
  }
}

/** Whatever ends somebody's access calls it, too: of what is added before they ask again they needn't hear. */
export async function noteViews(
  { transaction, clock }: Pick<Sight, 'transaction' | 'clock'>,
  userId: string,
): Promise<void> {
  const access = await loadAccess(transaction, userId);
  await saveViews(transaction, changedViews(access, await readViews(transaction, userId), clock));
  await unmarkUnseenAthlete(transaction, access);
  await leavePlans({ transaction, clock }, access);
}

/** Whatever may have hidden these scopes from those who saw them calls it. */
export async function noteViewers(
  sight: Pick<Sight, 'transaction' | 'clock'>,
  scopes: Iterable<string>,
): Promise<void> {
  const viewers = new Set<string>();
  for (const batch of batchesOf(new Set(scopes))) {
    const found = await sight.transaction
      .selectFrom('views')
      .select('user_id')
      .distinct()
      .where('scope', 'in', batch)
      .where('gone_at', 'is', null)
      .execute();
    for (const { user_id } of found) viewers.add(user_id);
  }
  for (const viewer of viewers) await noteViews(sight, viewer);
}

/** All queries of `read` see the same state, whoever writes meanwhile. */
function inSnapshot<Result>(
  database: Database,
  read: (transaction: Transaction<Tables>) => Promise<Result>,
): Promise<Result> {
  return retryContention(() =>
    database.transaction().setIsolationLevel('repeatable read').execute(read),
  );
}
