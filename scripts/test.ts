import { provideShell } from './chromium';
import { buildClient, firstDownload } from './client';
import { runJourneys } from './journeys';
import { run } from './run';

/** On a mobile network at the range the first start takes seconds. What isn't needed first loads later. */
const firstDownloadLimit = 460;

/** Everything that must hold before a change lands; the first failure ends it. */
async function main() {
  console.log('Types and style …');
  await Promise.all([
    run('tsc', ['--noEmit']),
    run('tsc', ['--noEmit', '--project', 'tsconfig.web.json']),
    run('biome', ['ci']),
  ]);

  console.log('Unit tests, and a walk through the Android app …');
  await Promise.all([
    run('jest', []),
    run('jest', ['--config', 'smoke/jest.config.js']),
    buildBundles(),
  ]);

  console.log(`A browser first downloads ${firstDownload()} kB (at most ${firstDownloadLimit})`);
  if (firstDownload() > firstDownloadLimit) process.exit(1);
  process.env.CHROMIUM_PATH = provideShell();
  await runJourneys();
}

async function buildBundles() {
  console.log('Building the Android bundle …');
  await run('expo', ['export', '--platform', 'android', '--output-dir', 'dist/android'], {
    quiet: true,
  });
  await buildClient();
}

void main();
