import { parentPort, workerData } from 'node:worker_threads';
import type { InjectOptions } from 'fastify';
import { readSecretKey } from './accounts/secretKey';
import { buildApp, type ServerOptions } from './createServer';
import { connectReader } from './database/openDatabase';
import type { Answer, Asked } from './http/answerThreads';
import { readLimit } from './http/largeReads';
import { refuseMails } from './mail/sendMail';

/** See `AnswerThreads`. */
async function answer({ remoteAddress, payload, ...asked }: Asked): Promise<Answer> {
  const { app } = await ready;
  const request = { ...asked, remoteAddress, payload: payload ?? undefined } as InjectOptions;
  const { statusCode, headers, rawPayload } = await app.inject(request);
  const { 'content-length': _, ...told } = headers;
  return { status: statusCode, headers: told as Answer['headers'], body: rawPayload };
}

async function build() {
  const options = workerData as ServerOptions;
  const database = connectReader(options);
  const secretKey = readSecretKey(options.dataDir, options.secretKey);
  return buildApp(options, { database, secretKey, sendMail: refuseMails });
}

readLimit.bytes = Number.POSITIVE_INFINITY;
const ready = build();
parentPort!.on('message', async (asked: Asked) => parentPort!.postMessage(await answer(asked)));
