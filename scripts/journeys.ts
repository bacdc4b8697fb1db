import { globSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { finished } from 'node:stream/promises';
import { run } from 'node:test';
import { spec } from 'node:test/reporters';

/**
 * Runs everything in `e2e/`. Files with a failure are repeated alone, since a machine with too much to do keeps
 * a finger down for too long; what fails again ends the script.
 */
export async function runJourneys(): Promise<void> {
  console.log('Browser tests …');
  // Each has a browser and a server beside it, which mostly wait.
  const concurrency = Math.max(1, availableParallelism() - 2);
  const failed = await failuresOf(globSync('e2e/*.e2e.ts').sort(), concurrency);
  if (failed.length === 0) return;
  console.log(`Once more, alone:\n${failed.join('\n')}`);
  const failedAgain = await failuresOf(failed, 1);
  if (failedAgain.length > 0) process.exit(1);
  console.log('They passed. Whoever sees this often for the same one should find out why.');
}

/** Those of the files in which a journey failed, or that did not even start. */
async function failuresOf(files: string[], concurrency: number): Promise<string[]> {
  const failed: string[] = [];
  const journeys = run({ files, execArgv: ['--import', 'tsx'], concurrency });
  // Each file ends as a test of its own.
  journeys.on('test:complete', ({ name, details }) => {
    if (!details.passed && files.includes(name)) failed.push(name);
  });
  const report = journeys.compose(spec);
  report.pipe(process.stdout);
  await finished(report);
  return failed;
}
