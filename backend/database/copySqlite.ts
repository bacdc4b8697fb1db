import { copyFileSync, existsSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';

/** Copies the database, while servers write in it, and the key that belongs to it into a new folder. */
export function copySqlite(dataDir: string, folder: string): void {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const database = new DatabaseSync(join(dataDir, 'kestrova.sqlite'), { timeout: 10_000 });
  try {
    database.prepare('vacuum into ?').run(join(folder, 'kestrova.sqlite'));
  } finally {
    database.close();
  }
  const key = join(dataDir, 'secret.key');
  if (existsSync(key)) copyFileSync(key, join(folder, 'secret.key'));
}
