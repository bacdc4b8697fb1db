import { globSync, mkdtempSync, rmSync, statSync } from 'node:fs';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { finished } from 'node:stream/promises';
import { run } from 'node:test';
import { spec } from 'node:test/reporters';

const execArgv = ['--import', 'tsx'];

/** So many processes share the files. Each has a browser and a server beside it, which mostly wait. */
const PROCESSES = Math.max(1, availableParallelism() - 2);

/**
 * Runs everything in `e2e/`. Files with a failure are repeated alone, since a machine with too much to do keeps
 * a finger down for too long; what fails again ends the script.
 */
export async function runJourneys(): Promise<void> {
  console.log('Browser tests …');
  const failed = await failuresOf(globSync('e2e/*.e2e.ts').sort(), shareOut);
  if (failed.length === 0) return;
  console.log(`Once more, alone:\n${failed.join('\n')}`);
  const failedAgain = await failuresOf(failed, (files) => run({ files, execArgv, concurrency: 1 }));
  if (failedAgain.length > 0) process.exit(1);
  console.log('They passed. Whoever sees this often for the same one should find out why.');
}

/** A few processes run all files: to load the server and start a browser takes as long as many a journey. */
function shareOut(files: string[]) {
  const taken = mkdtempSync(join(tmpdir(), 'kestrova-journeys-'));
  process.once('exit', () => rmSync(taken, { recursive: true }));
  return run({
    files: Array<string>(PROCESSES).fill('e2e/inTurn.ts'),
    execArgv,
    argv: [taken, ...longestFirst(files)],
    concurrency: PROCESSES,
  });
}

/** Else all would wait for the one that began last. The length of a file tells well enough how long it takes. */
const longestFirst = (files: string[]) =>
  files.toSorted((one, other) => statSync(other).size - statSync(one).size);

/** Those of the files in which a journey failed, or that did not get to their end. */
async function failuresOf(files: string[], start: (files: string[]) => ReturnType<typeof run>) {
  const failed = new Set(files);
  const journeys = start(files);
  // Each file ends as a suite or a test of its own.
  journeys.on('test:complete', ({ name, details }) => {
    if (details.passed) failed.delete(name);
  });
  const report = journeys.compose(spec);
  report.pipe(process.stdout);
  await finished(report);
  return [...failed];
}
