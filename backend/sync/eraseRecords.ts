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

/**
 * Deletes for good: devices are told which records are gone, and nothing else of them stays, not even
 * of those that were deleted before. What other tables hold about them goes as well.
 */
export async function eraseRecords(
  transaction: Transaction<Tables>,
  { time, revision }: Clock,
  which: (row: ExpressionBuilder<Tables, 'records'>) => Expression<SqlBool>,
): Promise<void> {
  const records = transaction.updateTable('records').where(which);
  await records
    .set({ deleted_at: time, changed_at: time, revision })
    .where('deleted_at', 'is', null)
    .execute();
  await records
    .set({
      data: erasedData,
      day: null,
      // The days of measured values stay, since their means change; e-mail addresses don't.
      lookup: sql`case when type = 'athlete' then null else lookup end`,
    })
    .where('deleted_at', 'is not', null)
    .execute();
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
}
