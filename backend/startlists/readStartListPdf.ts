import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { logger } from '@/shared/logger';
import type { parseStartList } from './parseStartList';

type StartList = ReturnType<typeof parseStartList>;

/** Milliseconds. */
export const reading = { longest: 15_000 };

/** Until its time is over, a bad PDF may fill half a gigabyte. */
const maxThreads = 3;
let threads = 0;
const waiting: (() => void)[] = [];

/**
 * Null for what can't be read as a PDF. A few kilobytes can keep a reader busy for hours, and nobody else
 * would be served: it works in a thread that can be ended.
 */
export async function readStartListPdf(
  pdf: Uint8Array,
  referenceYear: number,
  timeLimitMs = reading.longest,
): Promise<StartList | null> {
  if (threads === maxThreads) await new Promise<void>((resolve) => waiting.push(resolve));
  else threads += 1;
  try {
    return await readInThread({ pdf, referenceYear }, timeLimitMs);
  } finally {
    const next = waiting.shift();
    if (next) next();
    else threads -= 1;
  }
}

function readInThread(workerData: object, timeLimitMs: number): Promise<StartList | null> {
  return new Promise((resolve) => {
    const worker = new Worker(join(__dirname, 'startListWorker.mjs'), {
      workerData,
      execArgv: [],
      // Else what loads TypeScript there leaves a dead process behind.
      env: { ...process.env, ESBUILD_WORKER_THREADS: '0' },
      resourceLimits: { maxOldGenerationSizeMb: 256 },
    });
    const timer = setTimeout(() => {
      logger.warn('[StartList] A PDF took too long');
      worker.terminate();
    }, timeLimitMs);
    let list: StartList | null = null;
    worker.on('message', (read) => {
      list = read;
    });
    worker.on('error', (error) => logger.warn('[StartList] A PDF could not be read:', error));
    worker.on('exit', () => {
      clearTimeout(timer);
      resolve(list);
    });
  });
}
