import { globSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { finished } from 'node:stream/promises';
import { run } from 'node:test';
import { spec } from 'node:test/reporters';

/**
 * Runs everything in `e2e/`. What fails is repeated alone, since a machine with too much to do keeps a
 * finger down for too long; what fails again ends the script.
 */
export async function runJourneys(): Promise<void> {
  console.log('Browser tests …');
  // Each has a browser and a server beside it.
  const failed = await failuresOf(Math.ceil(availableParallelism() / 2));
  if (failed.length === 0) return;
  console.log(`Once more, alone:\n${failed.join('\n')}`);
  const failedAgain = await failuresOf(1, failed);
  if (failedAgain.length > 0) process.exit(1);
  console.log('They passed. Whoever sees this often for the same one should find out why.');
}

/** The names of the journeys that failed; of all, or of those that are named. */
async function failuresOf(concurrency: number, names?: string[]): Promise<string[]> {
  const failed: string[] = [];
  const journeys = run({
    files: globSync('e2e/*.e2e.ts').sort(),
    execArgv: ['--import', 'tsx'],
    concurrency,
    testNamePatterns: names?.map((name) => new RegExp(`^${RegExp.escape(name)}$`)),
  });
  journeys.on('test:fail', ({ name }) => failed.push(name));
  const report = journeys.compose(spec);
  report.pipe(process.stdout);
  await finished(report);
  return failed;
}
