/*
 * Keeps text values in one SQLite table. The first call opens and prepares the database, and later
 * ones share it through `openOnce`, which both the read and the write helper wait for. Calls with
 * many keys or pairs pass them as a single JSON parameter that SQLite unpacks into rows.
 */
import { defaultDatabaseDirectory, openDatabaseAsync, type SQLiteDatabase } from 'expo-sqlite';
import type { KeyValueStore } from './keyValueStore.types';

// File, table and version as the app's first releases made them: their records are still there.
const FILE = 'RKStorage';
const TABLE = 'catalystLocalStorage';
/**
 * A path ending in `/files/SQLite` becomes one ending in `/databases` beside `files`; any other
 * stays as it is.
 */
const directory = defaultDatabaseDirectory.replace(/\/files\/SQLite\/?$/, '/databases');

const prepare = `
  PRAGMA journal_mode = WAL;
  PRAGMA user_version = 1;
  CREATE TABLE IF NOT EXISTS ${TABLE} (key TEXT PRIMARY KEY, value TEXT NOT NULL);
`;

async function open(): Promise<SQLiteDatabase> {
  const database = await openDatabaseAsync(FILE, undefined, directory);
  await database.execAsync(prepare);
  return database;
}

let opened: Promise<SQLiteDatabase> | undefined;

/** What can't be opened now is tried again by the next call, and never begun anew. */
function openOnce(): Promise<SQLiteDatabase> {
  // The promise is kept, not the database, so calls that come during the opening wait for the same
  // one.
  opened ??= open().catch((failure) => {
    opened = undefined;
    throw failure;
  });
  return opened;
}

const read = async <Row>(sql: string, ...values: string[]): Promise<Row[]> =>
  (await openOnce()).getAllAsync<Row>(sql, values);

const write = async (sql: string, ...values: string[]): Promise<void> => {
  await (await openOnce()).runAsync(sql, values);
};

// Many keys travel as one value: a single statement writes all of its rows or none.
const AMONG = 'key IN (SELECT value FROM json_each(?))';
/**
 * The upper bound is the prefix followed by the last Unicode code point: `a:` takes in `a:1` but
 * not `b`. Unlike with LIKE, `%` and `_` in a prefix stand for themselves, and an empty prefix
 * matches from the start.
 */
const BEGINNING = 'key BETWEEN ?1 AND ?1 || char(1114111)';

/**
 * `[["a","1"],["b","2"]]` becomes two rows, and a key that is already there gets the new value.
 */
const multiSet: KeyValueStore['multiSet'] = (pairs) =>
  write(
    `INSERT OR REPLACE INTO ${TABLE} (key, value)
      SELECT json_extract(value, '$[0]'), json_extract(value, '$[1]') FROM json_each(?)`,
    JSON.stringify(pairs),
  );

const multiRemove: KeyValueStore['multiRemove'] = (keys) =>
  write(`DELETE FROM ${TABLE} WHERE ${AMONG}`, JSON.stringify(keys));

export const keyValueStore: KeyValueStore = {
  getItem: async (key) => {
    const sql = `SELECT value FROM ${TABLE} WHERE key = ?`;
    return (await read<{ value: string }>(sql, key))[0]?.value ?? null;
  },
  setItem: (key, value) =>
    write(`INSERT OR REPLACE INTO ${TABLE} (key, value) VALUES (?, ?)`, key, value),
  removeItem: (key) => write(`DELETE FROM ${TABLE} WHERE key = ?`, key),
  multiGet: async (keys) => {
    const sql = `SELECT key, value FROM ${TABLE} WHERE ${AMONG}`;
    const found = await read<{ key: string; value: string }>(sql, JSON.stringify(keys));
    const values = new Map(found.map(({ key, value }) => [key, value]));
    // The query leaves out missing keys and promises no order. Asked for `a` and `b` with only `b`
    // stored, this gives `a` with null first, then `b` with its value.
    return keys.map((key) => [key, values.get(key) ?? null]);
  },
  multiSet,
  multiRemove,
  removeAll: (prefix) => write(`DELETE FROM ${TABLE} WHERE ${BEGINNING}`, prefix),
  getAllKeys: async (prefix = '') => {
    const sql = `SELECT key FROM ${TABLE} WHERE ${BEGINNING}`;
    return (await read<{ key: string }>(sql, prefix)).map(({ key }) => key);
  },
  clear: () => write(`DELETE FROM ${TABLE}`),
};
