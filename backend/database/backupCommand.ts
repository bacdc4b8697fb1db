import { existsSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { readSettings } from '../settings';
import { copySqlite, removeStopped } from './copySqlite';

/** `npm run backup`, also while the server runs. The new folder is a whole data folder. */
function main([target = 'backup']: string[]) {
  const { dataDir, databaseUrl } = readSettings(process.env);
  if (databaseUrl) throw new Error('This copies SQLite; PostgreSQL has pg_dump.');
  // A shell that lacks the server's settings finds another database, or none.
  const file = resolve(dataDir, 'kestrova.sqlite');
  if (!existsSync(file)) throw new Error(`There is no ${file}: is DATA_DIR set as for the server?`);
  removeStopped(target);
  const folder = join(target, new Date().toISOString().replaceAll(':', '-'));
  const changedAt = new Date(copySqlite(dataDir, folder)).toUTCString();
  console.log(`Copied ${file}, last changed on ${changedAt}, to ${folder}`);
}

try {
  main(process.argv.slice(2));
} catch (error) {
  console.error((error as Error).message);
  process.exit(1);
}
