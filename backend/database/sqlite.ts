import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';
import type { SqliteDatabase } from 'kysely';

type Statement = ReturnType<SqliteDatabase['prepare']>;

/** Every request asks much the same, and SQLite takes longer to read a question than to answer most of them. */
const KEPT_STATEMENTS = 100;
/** In characters. Longer ones are rare, and a statement holds on to the values that it was last given. */
const KEPT_LENGTH = 10_000;

/**
 * Node would make objects of a kilobyte each, with texts of their own where a thousand rows say the same: a coach's
 * synchronisation reads a hundred thousand rows, and these take a fifth of the memory.
 */
function* rowsOf(statement: StatementSync, values: readonly unknown[]) {
  const names = statement.columns().map(({ name }) => name);
  const before: unknown[] = [];
  statement.setReturnArrays(true);
  const found = statement.iterate(...(values as SQLInputValue[])) as Iterable<unknown>;
  for (const cells of found as Iterable<unknown[]>) {
    const row: Record<string, unknown> = {};
    for (const [place, name] of names.entries()) {
      if (cells[place] !== before[place]) before[place] = cells[place];
      row[name] = before[place];
    }
    yield row;
  }
}

/** Node's own SQLite in the shape that Kysely's dialect expects. */
export function openSqlite(file: string, begin = 'begin immediate'): SqliteDatabase {
  // Node waits for another process's lock with all requests standing still, hence a short limit in ms;
  // `retryContention` tries again after it.
  const connection = new DatabaseSync(file, { timeout: 200 });
  connection.exec('pragma journal_mode = wal');
  // Pages of 4 kB: the log is worked into the file after 32 MB. At SQLite's 4 MB, every third request of a device
  // that sends its edits waited for that.
  connection.exec('pragma wal_autocheckpoint = 8000');
  // In kB. SQLite's 2 MB hold no squad: the same pages were read from the file again and again.
  connection.exec('pragma cache_size = -65536');
  const prepare = (sql: string): Statement => {
    // A transaction that begins by reading could fail at its first write, without waiting for the lock.
    const statement = connection.prepare(sql === 'begin' ? begin : sql);
    return {
      reader: statement.columns().length > 0,
      all: (values) => [...rowsOf(statement, values)],
      run: (values) => statement.run(...(values as SQLInputValue[])),
      iterate: (values) => rowsOf(statement, values),
    };
  };
  /** The last used come last. */
  const kept = new Map<string, Statement>();
  return {
    close: () => connection.close(),
    get inTransaction() {
      return connection.isTransaction;
    },
    prepare(sql) {
      const statement = kept.get(sql) ?? prepare(sql);
      if (sql.length > KEPT_LENGTH) return statement;
      kept.delete(sql);
      kept.set(sql, statement);
      if (kept.size > KEPT_STATEMENTS) kept.delete(kept.keys().next().value!);
      return statement;
    },
  };
}
