import { sql } from 'kysely';
import type { Database } from './openDatabase';

/** Years of records: some at a time fit into the memory, and into one statement. */
const batchSize = 1000;

/** Part of a migration: works out a column of the records that are there already. */
export async function fillColumn(
  database: Database,
  type: string,
  column: 'day' | 'lookup',
  valueIn: (data: Record<string, unknown>) => string | null | undefined,
): Promise<void> {
  for (let lastId = ''; ; ) {
    const rows = await database
      .selectFrom('records')
      .select(['id', 'data'])
      .where('type', '=', type)
      .where('id', '>', lastId)
      .orderBy('id')
      .limit(batchSize)
      .execute();
    if (rows.length === 0) return;
    lastId = rows.at(-1)!.id;
    const values = rows.flatMap(({ id, data }) => {
      const value = valueIn(JSON.parse(data));
      return value ? [sql`(${id}, ${value})`] : [];
    });
    if (values.length === 0) continue;
    await sql`
      with found (id, value) as (values ${sql.join(values)})
      update records set ${sql.ref(column)} = found.value from found
      where records.id = found.id and records.type = ${type}
    `.execute(database);
  }
}
