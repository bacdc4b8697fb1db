import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { readSettings } from '../settings';
import { copySqlite } from './copySqlite';

/** `npm run backup`, also while the server runs. The new folder is a whole data folder. */
function main([target = 'backup']: string[]) {
  const { dataDir, databaseUrl } = readSettings(process.env);
  if (databaseUrl) throw new Error('This copies SQLite; PostgreSQL has pg_dump.');
  if (!existsSync(join(dataDir, 'kestrova.sqlite'))) throw new Error(`No database in ${dataDir}`);
  const folder = join(target, new Date().toISOString().replaceAll(':', '-'));
  copySqlite(dataDir, folder);
  console.log(`Copied to ${folder}`);
}

try {
  main(process.argv.slice(2));
} catch (error) {
  console.error((error as Error).message);
  process.exit(1);
}
