import {
  type Expression,
  type ExpressionBuilder,
  type SqlBool,
  sql,
  type Transaction,
} from 'kysely';
import type { Tables } from '../database/tables';
import type { Clock } from './clock';

/** What erased records hold, and no others. */
export const erasedData = '{}';

/** Deleted, but not erased yet; written out as in the index that finds them. */
export const isBuried = sql<SqlBool>`deleted_at is not null and data <> '{}'`;

/**
 * Deletes for good: devices are told which records are gone, and nothing else of them stays, not even
 * of those that were deleted before. What other tables hold about them goes as well.
 */
export async function eraseRecords(
  transaction: Transaction<Tables>,
  { time, revision }: Clock,
  which: (row: ExpressionBuilder<Tables, 'records'>) => Expression<SqlBool>,
): Promise<void> {
  // Before the records: afterwards, some can't be told from those that were erased long ago.
  const erased = (type: string) =>
    transaction.selectFrom('records').select('id').where('type', '=', type).where(which);
  const ofEntries = erased('diary_entry');
  await transaction.deleteFrom('diary_comments').where('entry_id', 'in', ofEntries).execute();
  await transaction
    .deleteFrom('diary_comment_notices')
    .where('entry_id', 'in', ofEntries)
    .execute();
  await transaction
    .deleteFrom('diary_template_assignments')
    .where('athlete_id', 'in', erased('athlete'))
    .execute();
  // Devices know of those that were deleted before.
  const ifLiving = <Value>(column: 'changed_at' | 'revision', value: Value) =>
    sql<Value>`case when deleted_at is null then ${value} else ${sql.ref(column)} end`;
  await transaction
    .updateTable('records')
    .where(which)
    .where(({ eb, or }) => or([eb('deleted_at', 'is', null), eb('data', '!=', erasedData)]))
    .set({
      deleted_at: sql`coalesce(deleted_at, ${time})`,
      changed_at: ifLiving('changed_at', time),
      revision: ifLiving('revision', revision),
      data: erasedData,
      day: null,
      // The days of measured values stay, since their means change; e-mail addresses don't.
      lookup: sql`case when type = 'athlete' then null else lookup end`,
    })
    .execute();
}
