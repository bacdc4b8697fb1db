import type { Database } from '../database/openDatabase';
import { inTransaction } from '../database/transaction';
import { heavyTurns } from '../http/accountTurns';
import type { Turn } from './changeAsUser';
import { raiseClock } from './clock';

/** Repeats the step until there is nothing left for it, and lets others be answered in between. */
export async function inSteps(
  database: Database,
  userId: string,
  step: (place: Pick<Turn, 'transaction' | 'clock'>) => Promise<boolean>,
): Promise<void> {
  const next = () =>
    inTransaction(database, async (transaction) =>
      step({ transaction, clock: await raiseClock(transaction) }),
    );
  while (await heavyTurns.runWithRest(userId, next));
}
