import { DatabaseSync } from 'node:sqlite';

/** The phone's databases by their path. They outlast the app. */
export const files = new Map<string, DatabaseSync>();

/** How many times in a row none can be opened. */
export const broken = { times: 0 };

export const defaultDatabaseDirectory = '/data/user/0/app.kestrova.mobile/files/SQLite';

/** In place of `expo-sqlite`: Node's own SQLite runs the statements. */
export async function openDatabaseAsync(name: string, _options: unknown, directory: string) {
  if (broken.times-- > 0) throw new Error('unable to open database file');
  const path = `${directory}/${name}`;
  const file = files.get(path) ?? new DatabaseSync(':memory:');
  files.set(path, file);
  return {
    execAsync: async (sql: string) => file.exec(sql),
    runAsync: async (sql: string, values: string[]) => file.prepare(sql).run(...values),
    getAllAsync: async (sql: string, values: string[]) => file.prepare(sql).all(...values),
  };
}
