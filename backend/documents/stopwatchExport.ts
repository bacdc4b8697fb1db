import { z } from 'zod';
import {
  exportTypes,
  type StopwatchExport,
} from '@/features/tools/stopwatch/model/stopwatchExport';
import { drawsDocument, requireSession } from '../accounts/sessions';
import { findUser, preferencesOf } from '../accounts/users';
import type { Database } from '../database/openDatabase';
import { requestLanguage } from '../http/refusal';
import type { Api } from '../http/validation';
import { stopwatchPdf } from './stopwatchPdf';
import { stopwatchCsv, stopwatchXlsx } from './stopwatchTable';

const time = z.number().min(0);
const figure = time.nullable();

const stopwatchExport: z.ZodType<StopwatchExport> = z.object({
  format: z.enum(['csv', 'xlsx', 'pdf']),
  laps: z
    .array(
      z.object({
        lap_number: z.number().int(),
        lap_time_ms: time,
        total_time_ms: time,
        note: z.string().max(1000).nullable(),
      }),
    )
    .min(1)
    .max(5000),
  elapsed_ms: time,
  best_lap_ms: figure,
  worst_lap_ms: figure,
  average_lap_ms: figure,
});

const writers = { csv: stopwatchCsv, xlsx: stopwatchXlsx, pdf: stopwatchPdf };

/** Nothing of it is kept. */
export function addStopwatchExport(api: Api, database: Database): void {
  const options = { schema: { body: stopwatchExport }, ...drawsDocument(database) };
  api.post('/stopwatch/export', options, async (request, reply) => {
    const { userId } = await requireSession(database, request);
    const { format } = request.body;
    // The app doesn't name one here.
    const { language } = preferencesOf(await findUser(database, userId));
    const document = await writers[format](request.body, language ?? requestLanguage(request));
    return reply.type(exportTypes[format]).send(document);
  });
}
