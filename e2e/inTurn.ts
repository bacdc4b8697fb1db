import { mkdirSync } from 'node:fs';
import { basename, join } from 'node:path';
import { after, suite } from 'node:test';
// Before all files, so that its browsers stay open until the last has ended.
import './browsers';

/** Runs each file that no process beside this one has taken. */
async function runInTurn([taken, ...files]: string[]): Promise<void> {
  for (const file of files) {
    try {
      mkdirSync(join(taken!, basename(file)));
    } catch {
      continue;
    }
    await new Promise<void>((ended) => {
      suite(file, async () => {
        after(() => ended());
        await import(`./${basename(file)}`);
      });
    });
  }
}

void runInTurn(process.argv.slice(2));
