import type { FastifyInstance } from 'fastify';
import { logger } from '@/shared/logger';

/** While the server runs, one run after the other. A server that closes waits for the last. */
export function workRegularly(
  app: FastifyInstance,
  intervalMs: number,
  work: (closing: AbortSignal) => Promise<void>,
): void {
  const closing = new AbortController();
  let run = Promise.resolve();
  const timer = setInterval(() => {
    run = run
      .then(() => work(closing.signal))
      .catch((failure) => logger.error('[Server] Regular work failed:', failure));
    return run;
  }, intervalMs);
  timer.unref();
  app.addHook('preClose', async () => {
    clearInterval(timer);
    closing.abort();
    await run;
  });
}
