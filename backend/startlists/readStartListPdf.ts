import { fork } from 'node:child_process';
import { join } from 'node:path';
import { getHeapStatistics } from 'node:v8';
import { logger } from '@/shared/logger';
import type { parseStartList } from './parseStartList';

type StartList = ReturnType<typeof parseStartList>;

/** Milliseconds. */
export const reading = { longest: 15_000 };

const megabyte = 1024 * 1024;
/** In bytes, with all that Node and the PDF library need: a list of 3000 names takes four fifths of it. */
const mostMemory = 240 * megabyte;
/** A small machine has room for one beside the server, to which Node gives half of the memory. */
const room = Math.floor(getHeapStatistics().heap_size_limit / mostMemory);
const atOnce = Math.min(Math.max(room, 1), 3);
let readers = 0;
const waiting: (() => void)[] = [];

/**
 * Null for what can't be read as a PDF. A few kilobytes can keep a reader busy for hours or fill gigabytes, and the
 * server would end with it: it is a process of its own, since a thread without memory takes all others along.
 */
export async function readStartListPdf(
  pdf: Uint8Array,
  referenceYear: number,
  timeLimitMs = reading.longest,
): Promise<StartList | null> {
  if (readers === atOnce) await new Promise<void>((resolve) => waiting.push(resolve));
  else readers += 1;
  try {
    return await readApart(pdf, { referenceYear, longest: timeLimitMs, mostMemory });
  } finally {
    const next = waiting.shift();
    if (next) next();
    else readers -= 1;
  }
}

function readApart(pdf: Uint8Array, wanted: object): Promise<StartList | null> {
  return new Promise((resolve) => {
    const reader = fork(join(__dirname, 'startListReader.mjs'), [JSON.stringify(wanted)], {
      execArgv: ['--max-old-space-size=128'],
      stdio: ['pipe', 'ignore', 'ignore', 'ipc'],
    });
    let answer: { list?: StartList; problem?: string } = { problem: 'It took too much' };
    reader.on('message', (read: typeof answer) => {
      answer = read;
      reader.kill();
    });
    reader.on('error', (error) => {
      logger.warn('[StartList] No reader began:', error);
      resolve(null);
    });
    reader.on('close', () => {
      if (answer.problem) logger.warn('[StartList] A PDF could not be read:', answer.problem);
      resolve(answer.list ?? null);
    });
    // It may end before it has read all, which `close` tells.
    reader.stdin!.on('error', () => {}).end(pdf);
  });
}
