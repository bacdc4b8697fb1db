import { sql } from 'kysely';
import type { Database } from './openDatabase';

/** Keeps a table that only ever gains rows from growing without end. */
export async function keepNewest(
  database: Database,
  tableName: 'error_reports' | 'outbox_mails',
  count: number,
): Promise<void> {
  const table = sql.table(tableName);
  await sql`
    delete from ${table} where created_at <
      (select created_at from ${table} order by created_at desc limit 1 offset ${count - 1})
  `.execute(database);
}
