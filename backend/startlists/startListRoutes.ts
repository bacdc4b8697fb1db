import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { Event } from '@/features/events/model/event';
import {
  type ParsedStartList,
  referenceYearOf,
  START_LIST_MAX_PDF_BYTES,
} from '@/features/events/startlist/model/startList';
import { requireSession, takesMuch } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { unknownEvent } from '../documents/readEventDay';
import { documentTurns } from '../http/accountTurns';
import { formFile } from '../http/formFile';
import { limitRequests } from '../http/limitRequests';
import { Refusal, refuseField } from '../http/refusal';
import type { Api } from '../http/validation';
import { readAsUser } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { downloadStartList } from './downloadStartList';
import { readStartListPdf } from './readStartListPdf';
import { startListText } from './startListText';

const ofEvent = { schema: { params: z.object({ id: z.string().min(1).max(100) }) } };

/** `source` as in `downloadStartList`. */
export function addStartLists(api: Api, database: Database, source?: string): void {
  api.post(
    '/events/:id/start-list/parse',
    { ...takesMuch(database), ...ofEvent },
    async (request): Promise<{ data: ParsedStartList }> => {
      const { userId } = await requireSession(database, request);
      const event = await readEventToChange(database, userId, request.params.id);
      await limitRequests(database, `start-list:${userId}`, { limit: 10, seconds: 60 });
      const link = (request.body as { url?: unknown } | null)?.url;
      const isLink = typeof link === 'string';
      const pdf = isLink ? await downloadStartList(link, source) : await sentPdf(request);
      // Or a few bad ones of one account would take all threads.
      const list = await documentTurns.run(userId, () =>
        readStartListPdf(pdf, referenceYearOf(event)),
      );
      if (!list) throw refuseField(isLink ? 'url' : 'file', startListText('errorFile'));
      if (list.rows.length === 0) {
        const members = { code: 'start_list_empty' };
        throw new Refusal(422, startListText('errorEmpty'), { members });
      }
      return { data: { source: isLink ? 'url' : 'pdf', ...list } };
    },
  );
}

async function readEventToChange(database: Database, userId: string, id: string): Promise<Event> {
  return readAsUser(database, userId, async (sight) => {
    const [event] = await readRecords<Event>(sight, { type: 'event', ids: [id] });
    if (!event) throw new Refusal(404, unknownEvent);
    if (!sight.access.canEdit('event', id)) throw new Refusal(403, startListText('notAllowed'));
    return event;
  });
}

async function sentPdf(request: FastifyRequest): Promise<Uint8Array> {
  const file = await formFile(request, 'file');
  if (!file) throw refuseField('file', startListText('errorFile'));
  if (file.size > START_LIST_MAX_PDF_BYTES) {
    throw refuseField('file', startListText('errorFileTooLarge'));
  }
  return new Uint8Array(await file.arrayBuffer());
}
