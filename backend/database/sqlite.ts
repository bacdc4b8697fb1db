import { DatabaseSync, type SQLInputValue } from 'node:sqlite';
import type { SqliteDatabase } from 'kysely';

/** Node's own SQLite in the shape that Kysely's dialect expects. */
export function openSqlite(file: string): SqliteDatabase {
  // Node waits for another process's lock with all requests standing still, hence a short limit in ms;
  // `retryContention` tries again after it.
  const connection = new DatabaseSync(file, { timeout: 200 });
  connection.exec('pragma journal_mode = wal');
  // Pages of 4 kB: the log is worked into the file after 32 MB. At SQLite's 4 MB, every third request of a device
  // that sends its edits waited for that.
  connection.exec('pragma wal_autocheckpoint = 8000');
  return {
    close: () => connection.close(),
    get inTransaction() {
      return connection.isTransaction;
    },
    prepare(sql) {
      // A transaction that begins by reading could fail at its first write, without waiting for the lock.
      const statement = connection.prepare(sql === 'begin' ? 'begin immediate' : sql);
      return {
        reader: statement.columns().length > 0,
        all: (values) => statement.all(...(values as SQLInputValue[])),
        run: (values) => statement.run(...(values as SQLInputValue[])),
        iterate: (values) => statement.iterate(...(values as SQLInputValue[])),
      };
    },
  };
}
