import { sql } from 'kysely';
import { fillColumn } from './fillColumn';
import type { Database } from './openDatabase';

const dayFields = {
  shooting_session: 'session_date',
  diary_entry: 'entry_date',
  plan_completion: 'completed_date',
  daily_sleep: 'date',
  fitness_metric: 'measured_at',
  female_cycle_bbt: 'date',
} as const;

/** Part of a migration: gives the records from before it their days. */
export async function dateRecords(database: Database): Promise<void> {
  for (const [type, field] of Object.entries(dayFields)) {
    await fillColumn(
      database,
      type,
      'day',
      (data) => /^\d{4}-\d\d-\d\d/.exec(String(data[field]))?.[0],
    );
  }
  await sql`
    update records set day = (
      select entry.day from records as entry
      where entry.id = records.parent_id and entry.type = 'diary_entry'
    ) where type in ('diary_activity', 'diary_entry_shooting_session')
  `.execute(database);
}
