import { accessSync, constants, existsSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { Kysely, PostgresDialect, SqliteDialect, sql } from 'kysely';
import pg from 'pg';
import { logger } from '@/shared/logger';
import { migrations } from './migrations';
import { openSqlite } from './sqlite';
import type { Tables } from './tables';
import { inTransaction, retryContention } from './transaction';

export type Database = Kysely<Tables>;

export interface DatabaseOptions {
  /** Holds the SQLite file, unless `databaseUrl` names a PostgreSQL server. */
  dataDir: string;
  databaseUrl?: string;
}

// Counts and sums would come as texts, unlike SQLite's.
pg.types.setTypeParser(pg.types.builtins.INT8, Number);
pg.types.setTypeParser(pg.types.builtins.NUMERIC, Number);

function postgresDialect(connectionString: string): PostgresDialect {
  const pool = new pg.Pool({
    connectionString,
    connectionTimeoutMillis: 10_000,
    // A server that died in the middle of a change must not keep all others from writing.
    idle_in_transaction_session_timeout: 30_000,
  });
  // Without a listener, a connection lost while idle would end the process.
  pool.on('error', (error) => logger.warn('[Database] Lost an idle connection:', error));
  // Nor may one that is lost between two queries of a transaction, whose next query fails.
  pool.on('connect', (client) => client.on('error', () => {}));
  return new PostgresDialect({ pool });
}

function sqliteDialect(dataDir: string, begin?: string): SqliteDialect {
  mkdirSync(dataDir, { recursive: true, mode: 0o700 });
  const file = join(dataDir, 'kestrova.sqlite');
  // A copy that root has put back belongs to root, and SQLite wouldn't say which file it means.
  for (const path of [dataDir, file].filter(existsSync)) {
    accessSync(path, constants.R_OK | constants.W_OK);
  }
  // Two servers that start at once get in each other's way already while opening a new file.
  const open = async () => openSqlite(file, begin);
  return new SqliteDialect({ database: () => retryContention(open) });
}

/** Of several servers that start at once, one does the work and the others wait for it. */
async function migrate(database: Database, isPostgres: boolean): Promise<void> {
  await inTransaction(database, async (transaction) => {
    // SQLite's transactions exclude each other anyway. The number is any that nothing else locks.
    if (isPostgres) await sql`select pg_advisory_xact_lock(20261223)`.execute(transaction);
    await transaction.schema
      .createTable('migrations')
      .ifNotExists()
      .addColumn('name', 'text', (column) => column.primaryKey())
      .addColumn('applied_at', 'text', (column) => column.notNull())
      .execute();
    const applied = await transaction.selectFrom('migrations').select('name').execute();
    for (const { name, up } of migrations) {
      if (applied.some((row) => row.name === name)) continue;
      await up(transaction);
      const applied_at = new Date().toISOString();
      await transaction.insertInto('migrations').values({ name, applied_at }).execute();
    }
  });
}

/** A file without tables is what a copy leaves that broke off, or another server that has just begun to fill it. */
async function refuseEmptyFile(database: Database, dataDir: string): Promise<void> {
  for (let tries = 0; tries < 20; tries++) {
    const tables = await inTransaction(database, (transaction) =>
      transaction.introspection.getTables(),
    );
    if (tables.length > 0) return;
    await pause(100);
  }
  throw new Error(
    `The database in ${dataDir} is empty, like a copy that broke off. Take a whole one, or none to begin anew.`,
  );
}

function connect({ dataDir, databaseUrl }: DatabaseOptions, begin?: string): Database {
  const dialect = databaseUrl ? postgresDialect(databaseUrl) : sqliteDialect(dataDir, begin);
  return new Kysely<Tables>({ dialect });
}

/** A further connection to an open database. It may read for seconds, and keeps nobody from writing. */
export const connectReader = (options: DatabaseOptions) => connect(options, 'begin deferred');

export async function openDatabase(options: DatabaseOptions): Promise<Database> {
  const { dataDir, databaseUrl } = options;
  // The first query makes the file.
  const isFound = !databaseUrl && existsSync(join(dataDir, 'kestrova.sqlite'));
  const database = connect(options);
  try {
    if (isFound) await refuseEmptyFile(database, dataDir);
    await migrate(database, Boolean(databaseUrl));
    return database;
  } catch (error) {
    await database.destroy();
    throw error;
  }
}
