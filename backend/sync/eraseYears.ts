import type { Turn } from './changeAsUser';
import { eraseRecords, isBuried } from './eraseRecords';
import { batchesOf } from './records';

/** Records: nobody else is answered while some are erased. */
const STEP = 2000;

interface Years {
  athleteIds: Iterable<string>;
  types: readonly string[];
  /** Only what this user recorded of themselves. */
  personId?: string;
}

/**
 * Erases the next of what athletes have of these types, and says if there were any. Whatever erases them all calls it
 * before, in steps: an athlete may have hundreds of thousands.
 */
export async function eraseYears(
  { transaction, clock }: Pick<Turn, 'transaction' | 'clock'>,
  { athleteIds, types, personId }: Years,
): Promise<boolean> {
  for (const athletes of batchesOf(athleteIds)) {
    let rows = transaction
      .selectFrom('records')
      .select(['type', 'id'])
      .where('athlete_id', 'in', athletes)
      .where('type', 'in', types)
      .limit(STEP);
    if (personId) rows = rows.where('person_id', '=', personId);
    let next = await rows.where('deleted_at', 'is', null).execute();
    if (next.length === 0) next = await rows.where(isBuried).execute();
    for (const [type, records] of Map.groupBy(next, (record) => record.type)) {
      for (const ids of batchesOf(records.map(({ id }) => id))) {
        await eraseRecords(transaction, clock, ({ and, eb }) =>
          and([eb('type', '=', type), eb('id', 'in', ids)]),
        );
      }
    }
    if (next.length > 0) return true;
  }
  return false;
}
