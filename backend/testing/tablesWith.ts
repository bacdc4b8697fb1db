/*
 * Reads each table whole, turns its rows into JSON and returns the names of the tables where that
 * contains the text.
 */
import { sql } from 'kysely';
import type { Server } from '../createServer';

/** Wherever in the database the text stands. */
export async function tablesWith({ database }: Server, trace: string): Promise<string[]> {
  const tables = await database.introspection.getTables();
  const found = tables.map(async ({ name }) => {
    const { rows } = await sql`select * from ${sql.table(name)}`.execute(database);
    return JSON.stringify(rows).includes(trace) ? name : [];
  });
  // flat() drops the empty arrays of tables without a match.
  return (await Promise.all(found)).flat();
}
