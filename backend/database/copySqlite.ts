import {
  copyFileSync,
  existsSync,
  mkdirSync,
  readdirSync,
  renameSync,
  rmSync,
  statSync,
} from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';

/**
 * Copies the database, while servers write in it, and the key that belongs to it into a new folder. Gives the time of
 * the last change.
 */
export function copySqlite(dataDir: string, folder: string): string {
  // Whoever goes back takes the latest folder that is listed: this one has its name only once it is whole.
  const unfinished = join(dirname(folder), `.${basename(folder)}`);
  mkdirSync(unfinished, { recursive: true, mode: 0o700 });
  try {
    const database = new DatabaseSync(join(dataDir, 'kestrova.sqlite'), { timeout: 10_000 });
    let changedAt: string;
    try {
      changedAt = String(database.prepare('select time from clock').get()!.time);
      database.prepare('vacuum into ?').run(join(unfinished, 'kestrova.sqlite'));
    } finally {
      database.close();
    }
    const key = join(dataDir, 'secret.key');
    if (existsSync(key)) copyFileSync(key, join(unfinished, 'secret.key'));
    renameSync(unfinished, folder);
    return changedAt;
  } catch (error) {
    rmSync(unfinished, { recursive: true, force: true });
    throw error;
  }
}

/** No copy takes that long. */
const DAY_MS = 24 * 60 * 60 * 1000;

/** A copy whose process was ended stays half done, out of sight and as large as the database. */
export function removeStopped(target: string): void {
  if (!existsSync(target)) return;
  for (const name of readdirSync(target)) {
    const folder = join(target, name);
    const isUnfinished = /^\.\d{4}-\d\d-\d\dT[\d.-]+Z$/.test(name);
    if (isUnfinished && Date.now() - statSync(folder).mtimeMs > DAY_MS) {
      rmSync(folder, { recursive: true, force: true });
    }
  }
}
