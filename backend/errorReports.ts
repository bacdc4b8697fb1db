import { randomUUID } from 'node:crypto';
import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { logger } from '@/shared/logger';
import { keepNewest } from './database/keepNewest';
import type { Database } from './database/openDatabase';
import { inTransaction } from './database/transaction';
import { callersNetwork } from './http/callersNetwork';
import { limitRequests } from './http/limitRequests';
import type { Api } from './http/validation';

const keptReports = 2000;
const keptDays = 90;

const record = z
  .record(z.string(), z.unknown())
  .transform((value) => JSON.stringify(value))
  .pipe(z.string().max(50_000));

const errorReport = z.object({
  error_type: z.string().max(100),
  message: z.string().max(5000),
  stack_trace: z.string().max(60_000).nullish(),
  context: record.nullish(),
  device_info: record.nullish(),
  severity: z.string().max(100),
  timestamp: z.iso.datetime(),
});

type ErrorReport = z.infer<typeof errorReport>;

async function storeReports(database: Database, reports: ErrorReport[]): Promise<void> {
  if (reports.length === 0) return;
  const now = new Date();
  const oldest = new Date(now);
  oldest.setDate(now.getDate() - keptDays);
  await inTransaction(database, async (transaction) => {
    await transaction
      .insertInto('error_reports')
      .values(
        reports.map(({ timestamp, ...report }) => ({
          id: randomUUID(),
          created_at: now.toISOString(),
          reported_at: timestamp,
          stack_trace: null,
          context: null,
          device_info: null,
          ...report,
        })),
      )
      .execute();
    await transaction
      .deleteFrom('error_reports')
      .where('created_at', '<', oldest.toISOString())
      .execute();
    await keepNewest(transaction, 'error_reports', keptReports);
  });
}

/** Crashes of the app, open to everybody: the app may well crash before anyone is signed in. */
export function addErrorReports(api: Api, database: Database): void {
  const options = {
    config: { servesEveryVersion: true },
    onRequest: (request: FastifyRequest) =>
      limitRequests(database, `error reports from ${callersNetwork(request)}`, {
        limit: 30,
        seconds: 60,
      }),
  };

  api.post('/errors', { ...options, schema: { body: errorReport } }, async (request, reply) => {
    await storeReports(database, [request.body]);
    return reply.status(204).send();
  });

  const batch = z.object({ errors: z.array(z.unknown()).max(100) });
  api.post('/errors/batch', { ...options, schema: { body: batch } }, async (request, reply) => {
    // The app drops a refused batch whole, so a report that can't be read is left out here.
    const results = request.body.errors.map((report) => errorReport.safeParse(report));
    const reports = results.flatMap(({ data }) => data ?? []);
    if (reports.length < results.length) {
      logger.warn(`[ErrorReports] Left out ${results.length - reports.length} unreadable reports`);
    }
    await storeReports(database, reports);
    return reply.status(204).send();
  });
}
