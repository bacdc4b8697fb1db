import { sql } from 'kysely';
import type { Database } from './openDatabase';

const dayFields = {
  shooting_session: 'session_date',
  diary_entry: 'entry_date',
  plan_completion: 'completed_date',
  daily_sleep: 'date',
  fitness_metric: 'measured_at',
  female_cycle_bbt: 'date',
} as const;

/** Years of records: some at a time fit into the memory, and into one statement. */
const batchSize = 1000;

/** Part of a migration: gives the records from before it their days. */
export async function dateRecords(database: Database): Promise<void> {
  for (const [type, field] of Object.entries(dayFields)) {
    for (let lastId = ''; ; ) {
      const rows = await database
        .selectFrom('records')
        .select(['id', 'data'])
        .where('type', '=', type)
        .where('id', '>', lastId)
        .orderBy('id')
        .limit(batchSize)
        .execute();
      if (rows.length === 0) break;
      lastId = rows.at(-1)!.id;
      const days = rows.flatMap(({ id, data }) => {
        const day = /^\d{4}-\d\d-\d\d/.exec(JSON.parse(data)[field])?.[0];
        return day ? [sql`(${id}, ${day})`] : [];
      });
      if (days.length === 0) continue;
      await sql`
        with days (id, day) as (values ${sql.join(days)})
        update records set day = days.day from days
        where records.id = days.id and records.type = ${type}
      `.execute(database);
    }
  }
  await sql`
    update records set day = (
      select entry.day from records as entry
      where entry.id = records.parent_id and entry.type = 'diary_entry'
    ) where type in ('diary_activity', 'diary_entry_shooting_session')
  `.execute(database);
}
