import { createHash } from 'node:crypto';
import { mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { setTimeout } from 'node:timers/promises';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import { provideReaders } from './readerFiles';
import { run } from './run';
import { writeServiceWorker } from './serviceWorker';

export const clientFolder = 'dist/web';

const sources = [
  'src',
  'assets',
  'index.ts',
  'app.json',
  'babel.config.js',
  'metro.config.js',
  'package.json',
  'package-lock.json',
  // How it is built.
  'scripts/client.ts',
  'scripts/readerFiles.ts',
  'scripts/serviceWorker.ts',
];

/** Tests and texts for developers: a browser gets none of them. */
const isLeftOut = (file: string) => /\.test\.tsx?$|\.md$/.test(file);

const stampFile = join(clientFolder, 'sources.txt');

function filesBelow(path: string): string[] {
  try {
    return readdirSync(path, { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile())
      .map((entry) => join(entry.parentPath, entry.name));
  } catch {
    return [path];
  }
}

function sourcesStamp(): string {
  const hash = createHash('sha256');
  for (const file of sources.flatMap(filesBelow).sort()) {
    if (isLeftOut(file)) continue;
    hash.update(file).update(readFileSync(file));
  }
  // Values fixed at build time are part of the sources.
  for (const [name, value] of Object.entries(process.env).sort()) {
    if (name.startsWith('EXPO_PUBLIC_')) hash.update(`${name}=${value}`);
  }
  return hash.digest('hex');
}

function builtStamp(): string | null {
  try {
    return readFileSync(stampFile, 'utf8');
  } catch {
    return null;
  }
}

/** A database's lock ends with the process that holds it, however that ends. Gives what ends it before. */
async function waitForTurn(): Promise<() => void> {
  mkdirSync('dist', { recursive: true });
  const turn = new DatabaseSync('dist/turn.sqlite');
  for (;;) {
    try {
      turn.exec('begin exclusive');
      return () => turn.close();
    } catch (error) {
      if (!/locked/.test(String(error))) throw error;
      await setTimeout(100);
    }
  }
}

/**
 * Exports the browser client, unless the last export came from the same sources. Of several processes that need it
 * at once, one builds it.
 */
export async function buildClient(): Promise<void> {
  const endTurn = await waitForTurn();
  await buildIfChanged().finally(endTurn);
}

async function buildIfChanged(): Promise<void> {
  const stamp = sourcesStamp();
  if (builtStamp() === stamp) return;
  console.log('Building the browser client …');
  provideReaders();
  await run('expo', ['export', '--platform', 'web', '--output-dir', clientFolder], { quiet: true });
  await writeServiceWorker(clientFolder);
  await compressFiles();
  writeFileSync(stampFile, stamp);
}

/** Once and thoroughly, so that the server need not. */
async function compressFiles(): Promise<void> {
  const compress = promisify(brotliCompress);
  const files = filesBelow(clientFolder).filter((file) => /\.(js|html|json|css|wasm)$/.test(file));
  await Promise.all(
    files.map(async (file) => writeFileSync(`${file}.br`, await compress(readFileSync(file)))),
  );
}

/** What a browser loads before it can show anything, in kB: the page and the scripts that it names. */
export function firstDownload(): number {
  const page = join(clientFolder, 'index.html');
  const text = readFileSync(page, 'utf8');
  const files = filesBelow(clientFolder).filter(
    (file) => file === page || (file.endsWith('.js') && text.includes(basename(file))),
  );
  const bytes = files.reduce((sum, file) => sum + statSync(`${file}.br`).size, 0);
  return Math.round(bytes / 1000);
}
