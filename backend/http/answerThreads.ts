import { once } from 'node:events';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { getHeapStatistics } from 'node:v8';
import { Worker } from 'node:worker_threads';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { logger } from '@/shared/logger';
import type { ServerOptions } from '../createServer';
import { AccountTurns } from './accountTurns';
import { busy } from './answerFailure';
import { Refusal } from './refusal';

/** What a thread needs of a request to answer it. */
export interface Asked {
  method: string;
  url: string;
  headers: Record<string, unknown>;
  payload: unknown;
  remoteAddress: string | undefined;
}

export interface Answer {
  status: number;
  headers: Record<string, string>;
  body: Uint8Array;
}

/** The app gives up soon after it. */
const TIME_LIMIT_MS = 25_000;
/** A new thread needs seconds to begin: the next report doesn't wait for that again. */
const REST_MS = 60_000;
const MOST_THREADS = 2;
/**
 * Half of what Node gives the server itself, which is half of a small machine. With 512 MB, a thread that took as much
 * ended the server; one that needs more than it has ends alone.
 */
const MOST_MEMORY_MB = Math.min(512, getHeapStatistics().heap_size_limit / 2 ** 21);

/**
 * Reports over very many records take seconds, and all others would wait for them: a thread of their own answers,
 * with routes and a connection like the server's. An account has one at a time.
 */
export class AnswerThreads {
  private readonly accounts = new AccountTurns(1);
  private readonly places = new AccountTurns(MOST_THREADS);
  private readonly threads = new Set<Worker>();
  private resting: Worker | undefined;

  constructor(private readonly options: ServerOptions) {}

  async answer(userId: string, request: FastifyRequest, reply: FastifyReply) {
    const { status, headers, body } = await this.accounts.run(userId, () =>
      this.places.run('', () => {
        // Who has gone while waiting needs no answer.
        if (request.raw.socket.destroyed) throw new Refusal(503, busy);
        return this.ask(request);
      }),
    );
    return reply.status(status).headers(headers).send(Buffer.from(body));
  }

  private async ask({ method, raw, headers, body }: FastifyRequest): Promise<Answer> {
    const thread = this.resting ?? this.start();
    this.resting = undefined;
    const {
      'accept-encoding': _encoding,
      'content-length': _length,
      'transfer-encoding': _transfer,
      ...told
    } = headers;
    const { remoteAddress } = raw.socket;
    const asked: Asked = { method, url: raw.url!, headers: told, payload: body, remoteAddress };
    try {
      thread.postMessage(asked);
      const [answer] = await once(thread, 'message', {
        signal: AbortSignal.timeout(TIME_LIMIT_MS),
      });
      this.rest(thread);
      return answer;
    } catch (failure) {
      logger.warn('[Server] A report took too much:', failure);
      void thread.terminate();
      throw new Refusal(503, busy);
    }
  }

  private start(): Worker {
    const { onRoute, ...workerData } = this.options;
    const thread = new Worker(join(__dirname, '../answerThread.ts'), {
      workerData,
      execArgv: ['--import', pathToFileURL(require.resolve('tsx')).href],
      resourceLimits: { maxOldGenerationSizeMb: MOST_MEMORY_MB },
    });
    this.threads.add(thread);
    thread.unref();
    thread.on('error', (error) => logger.warn('[Server] A thread has ended:', error));
    thread.once('exit', () => {
      this.threads.delete(thread);
      if (this.resting === thread) this.resting = undefined;
    });
    return thread;
  }

  private rest(thread: Worker): void {
    if (this.resting) void thread.terminate();
    else this.resting = thread;
    const end = () => this.resting === thread && void thread.terminate();
    setTimeout(end, REST_MS).unref();
  }

  async close(): Promise<void> {
    await Promise.all([...this.threads].map((thread) => thread.terminate()));
  }
}
