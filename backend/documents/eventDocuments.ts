import type { FastifyRequest } from 'fastify';
import type { Event } from '@/features/events/model/event';
import { requireSession } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { requestLanguage } from '../http/refusal';
import type { Api } from '../http/validation';
import { readAsUser, type Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { eventsCalendar } from './eventsCalendar';
import { eventsCsv } from './eventsCsv';

/** A file holds what the caller's devices would show, and nothing else. */
export function addEventDocuments(api: Api, database: Database): void {
  async function read<Result>(
    request: FastifyRequest,
    work: (sight: Sight) => Promise<Result>,
  ): Promise<Result> {
    const { userId } = await requireSession(database, request);
    return readAsUser(database, userId, work);
  }

  api.get('/events/ics', async (request, reply) => {
    const calendar = eventsCalendar(await read(request, readEvents), requestLanguage(request));
    return reply.type('text/calendar; charset=utf-8').send(calendar);
  });

  api.get('/events/export-csv', async (request, reply) => {
    const csv = eventsCsv(await read(request, readEvents), requestLanguage(request));
    return reply.type('text/csv; charset=utf-8').send(csv);
  });
}

async function readEvents(sight: Sight): Promise<Event[]> {
  const ids = sight.access.idsInSight('event');
  const events = await readRecords<Event>(sight, { type: 'event', ids });
  return events.sort((one, other) =>
    String(one.event_date).localeCompare(String(other.event_date)),
  );
}
